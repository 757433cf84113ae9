/*
 * Draws three gallery pages: form fields, form cells, and a menu that opens overlays one by one.
 * The fields page keeps state for the two inputs that respond to the user, while the cells are
 * fixed samples. The overlay page handles two kinds of layer: modals in its own tree, shown by
 * comparing one state value with their names, and dialogs opened by calling a function. Both kinds
 * are listed as rows built by the same helper.
 */
import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import tip from '../../image/modal_information.png';
import { actionSheet, alert } from '../../platform/dialogs';
import { pickerAreasExact } from '../../shell/commonUtils';
import { DropDownHolder } from '../../shell/DropDownHolder';
import { send } from '../../shell/store';
import { showHideAlert } from '../../store/actions/loginActions';
import { commonStyles } from '../commonStyles';
import { CheckboxField } from '../forms/CheckboxField';
import { DateRangeCell } from '../forms/DateRangeCell';
import { EditCell } from '../forms/EditCell';
import { EventTimePicker } from '../forms/EventTimePicker';
import { FileUploadField } from '../forms/FileUploadField';
import { ImageUploadField } from '../forms/ImageUploadField';
import { OptionSelectField } from '../forms/OptionSelectField';
import { PickerItemTop } from '../forms/PickerItemTop';
import { PickerModal } from '../forms/PickerModal';
import { ReportReasonSelector } from '../forms/ReportReasonSelector';
import { SelectableTagChip } from '../forms/SelectableTagChip';
import { SelectorArrow } from '../forms/SelectorArrow';
import { SelectorCell } from '../forms/SelectorCell';
import { TextAreaCell } from '../forms/TextAreaCell';
import { TextInputField } from '../forms/TextInputField';
import { TitleInputCell } from '../forms/TitleInputCell';
import { UploadProgress } from '../forms/UploadProgress';
import { VideoUploadField } from '../forms/VideoUploadField';
import { TipModal } from '../layers/TipModal';
import { VerificationRequiredModal } from '../layers/VerificationRequiredModal';
import { VipRequiredModal } from '../layers/VipRequiredModal';
import { WeComRequiredModal } from '../layers/WeComRequiredModal';
import { StaticCell } from '../StaticCell';
import { long, nothing, picture } from './samples';

/** Layers that a screen renders itself. */
const LAYERS = ['城市', '时间', '会员', '实名', '企业微信', '提示', '长提示'] as const;

/** Layers that a function opens. */
const CALLS = {
  // Each value is wrapped in an arrow function so that it runs when its row is pressed, not when
  // the module loads. Overlays reads the map with Object.entries, so a new entry here gets its row
  // with no other change, and rows follow the order written here.
  弹窗: () => alert('您还未选择头像', long, [{ text: '就不上传' }, { text: '去上传头像' }]),
  // `cancelButtonIndex` counts from 0, so 2 is 取消, the third option. Adding or removing an option
  // before it means changing the index too.
  选择: () => actionSheet({ options: ['拍照', long, '取消'], cancelButtonIndex: 2 }, nothing),
  消息: () => DropDownHolder.showError('', long),
  // Goes through the store's `send` with an action. Overlays renders nothing for this entry, and
  // its `open` state stays as it was.
  服务端弹窗: () =>
    send(
      showHideAlert(true, {
        title: '升级会员，查看全部',
        description: long,
        image: picture('photos/team'),
        buttons: [{ title: '以后再说', type: 'cancel' }, { title: '去看看' }],
      }),
    ),
};

export const fields: Record<string, () => ReactNode> = {
  // Only the multi-choice OptionSelectField and the ImageUploadField are wired to state. The other
  // fields get constant values, so whatever their callbacks report isn't fed back to them from
  // here.
  Fields: () => {
    // The union covers both ways the select field is used: an array such as ['线下'] with `multi`,
    // and a plain string such as '带' in the single-choice field further down. The setter is passed
    // straight to `onSelect`, so the state type has to accept whatever that callback may deliver.
    const [ticked, setTicked] = useState<string | string[]>(['线下']);
    // Starts with two pictures against a `max` of 9, which leaves room for adding more.
    // `onDataChange` is the setter itself, so the field has to hand over the complete new array; a
    // single added picture would replace the whole list.
    const [images, setImages] = useState(['workshop', 'whiteboard'].map((name) => picture(`photos/${name}`)));
    return (
      <ScrollView style={commonStyles.scrollView} contentContainerStyle={styles.side}>
        <TextInputField title="公司名称" required value="青禾智造" />
        <TextInputField title={long} required multi placeholderText={long} />
        <PickerItemTop title="所在城市" required onPress={nothing} />
        <PickerItemTop title={long} value="呼和浩特、锡林郭勒盟、巴彦淖尔" onPress={nothing} />
        <OptionSelectField
          title="参加方式"
          multi
          required
          options={['线上', '线下', long]}
          value={ticked}
          onSelect={setTicked}
        />
        <OptionSelectField title="带不带样品" options={['带', '不带']} value="带" onSelect={nothing} />
        <CheckboxField title={long} required status onPress={nothing} />
        <ImageUploadField
          title="现场照片"
          images={images}
          max={9}
          onDataChange={setImages}
          onCloseImage={nothing}
        />
        <VideoUploadField title="介绍视频" onUpload={nothing} />
        <FileUploadField title="商业计划书" fileDic={{}} onUpload={nothing} />
        <UploadProgress progress={0.4} />
      </ScrollView>
    );
  },
  // Pairs the typed form of a cell with its selector form, then repeats it with `long` in the
  // title, the value or both. The chips use their name as React key, so the names must differ;
  // only the chip at index 0 starts selected.
  Cells: () => (
    <ScrollView style={commonStyles.scrollView} contentContainerStyle={styles.side}>
      <TitleInputCell title="手机号" config={{ placeholder: '请输入手机号' }} />
      <TitleInputCell title="性别" isSelector selectorValue={long} rightElement={<SelectorArrow />} />
      <EditCell
        title="工作单位"
        required
        config={{ defaultValue: '青禾智造' }}
        warningText="与证明材料不一致，请修改"
      />
      <EditCell title="职位" isSelector config={{ placeholder: '请选择' }} rightElement={<SelectorArrow />} />
      <EditCell title={long} required isSelector selectorValue={long} rightElement={<SelectorArrow />} />
      <DateRangeCell />
      <DateRangeCell title="投资额" startYear="100万" endYear="500万" middleText="至" />
      <TextAreaCell
        title="一句话介绍"
        required
        maxLength={150}
        value={long}
        defaultValue={long}
        warningText="请修改"
      />
      <TextAreaCell title="备注" placeholder="还有什么想说的" />
      <View style={styles.chips}>
        {['算法', '法务', '连锁餐饮与新零售', '运营'].map((name, index) => (
          <SelectableTagChip key={name} tag={{ name, selected: index === 0 }} />
        ))}
      </View>
      <SelectorCell title="已选的一行" selected />
      <SelectorCell title={long} />
      <ReportReasonSelector reports={['虚假个人信息', '发布假冒信息', long]} />
    </ScrollView>
  ),
  Overlays: () => {
    // Holds the name of the one visible layer, or undefined for none, so two layers can't be open
    // together. With 会员, VipRequiredModal gets visible={true} and the other six get false. The
    // type comes from LAYERS, so comparing with a name not listed there fails type checking. The
    // reverse isn't checked: a name added to LAYERS without a matching modal gives a row that
    // opens nothing.
    const [open, setOpen] = useState<(typeof LAYERS)[number]>();
    // Takes no argument, so a picker's chosen value is dropped when this serves as its
    // `onConfirm`.
    const close = () => setOpen(undefined);
    // Confirming and dismissing both just close the layer. The pair is spread into the modals that
    // take both callbacks; WeComRequiredModal is given `onClose` alone.
    const gate = { onClose: close, onConfirm: close };
    // The name is both title and React key. The rows from LAYERS and from CALLS are separate
    // arrays, so a key has to be unique only within its own.
    const entry = (name: string, show: () => void) => (
      <StaticCell key={name} title={name} hasBottomBorder staticCellStyle={styles.side} onPress={show} />
    );
    // The modals stay mounted all the time and only `visible` changes, so state kept inside one
    // can survive from one opening to the next. The two TipModals differ in text length: the
    // second description is `long` eight times over.
    return (
      <ScrollView style={commonStyles.scrollView}>
        {LAYERS.map((name) => entry(name, () => setOpen(name)))}
        {Object.entries(CALLS).map(([name, show]) => entry(name, show))}
        <PickerModal
          visible={open === '城市'}
          pickerTitle="所在城市"
          pickerData={pickerAreasExact}
          onConfirm={close}
          onCancel={close}
        />
        <EventTimePicker
          visible={open === '时间'}
          pickerTitle="开始时间"
          onConfirm={close}
          onCancel={close}
        />
        <VipRequiredModal visible={open === '会员'} {...gate} />
        <VerificationRequiredModal visible={open === '实名'} {...gate} />
        <WeComRequiredModal visible={open === '企业微信'} onClose={close} />
        <TipModal
          visible={open === '提示'}
          icon={tip}
          title="完善资料"
          description="让合适的人找到您"
          buttonTitle="去完善"
          {...gate}
        />
        <TipModal
          visible={open === '长提示'}
          icon={tip}
          title={long}
          description={long.repeat(8)}
          buttonTitle="完善资料后再来看看"
          {...gate}
        />
      </ScrollView>
    );
  },
};

/**
 * On the first two pages `side` pads the whole scroll content; in Overlays it is applied to each
 * row instead.
 */
const styles = StyleSheet.create({
  side: { paddingHorizontal: 15 },
  chips: { flexDirection: 'row', flexWrap: 'wrap' },
});
