/*
 * Draws the controlled fields of the project form and keeps none of their values itself. Each edit
 * goes up through `onChange` as a function of the current form, and the new values come back in
 * `form`. Local state covers only two passing things: which choice is being picked and whether a
 * picture is being dragged. The four choices share one picker, which stands outside the scrolling
 * page.
 */
import { type ReactNode, useState } from 'react';
import { Keyboard, StyleSheet } from 'react-native';
import noPicture from '../../image/upload_logo.png';
import type { Navigation } from '../../shell/navigation';
import { themeConstants } from '../../theme';
import { EditCell } from '../../ui/forms/EditCell';
import { FormHeading } from '../../ui/forms/FormHeading';
import { FormPage } from '../../ui/forms/FormPage';
import { ImageUploadField } from '../../ui/forms/ImageUploadField';
import { PickerModal } from '../../ui/forms/PickerModal';
import { selectionOf } from '../../ui/forms/pickerWheels';
import { pickPicture } from '../../ui/forms/pickPicture';
import { SelectorArrow } from '../../ui/forms/SelectorArrow';
import { TextAreaCell } from '../../ui/forms/TextAreaCell';
import { ImageButton } from '../../ui/ImageButton';
import { CHOICES, type Choice, type IdeaForm } from './ideaForm';

/**
 * Applied twice: as the limit shown to the upload field and as the cut in `addPicture`.
 */
const MOST_PICTURES = 6;

interface IdeaFieldsProps {
  form: IdeaForm;
  /**
   * Receives a function from the current form to its changes: pictures arrive late, when the form has changed
   * already.
   */
  onChange: (change: (form: IdeaForm) => Partial<IdeaForm>) => void;
  /** Text of the business plan's row when there is a plan. */
  planText?: string;
  /** Shows how many characters the description has. */
  counted?: boolean;
  navigation: Navigation;
  /** The buttons below the fields. */
  children: ReactNode;
}

/** The fields of a project's form, for a new project and a published one. */
export function IdeaFields(props: IdeaFieldsProps) {
  // `planText` replaces the file name only while `form.plan` is set. Without a plan the row falls
  // back to its placeholder.
  const { form, onChange, planText, navigation } = props;
  // Names the field the picker is open for; undefined means closed. It also decides which field a
  // confirmed value goes to.
  const [choosing, setChoosing] = useState<Choice>();
  // Scrolling is switched off during a drag, so that the page doesn't move along with the picture.
  const [dragging, setDragging] = useState(false);
  const choice = choosing && CHOICES[choosing];

  const openPlan = () =>
    navigation.navigate('BPUpload', {
      bpFile: form.plan,
      // The upload page reports back through these two callbacks. Each touches only `plan`, so
      // edits to other fields are kept.
      callBack: (plan) => onChange(() => ({ plan })),
      deleteCallBack: () => onChange(() => ({ plan: undefined })),
    });
  // Reads the pictures at the time the change is applied, not when the picker was opened. If two
  // pictures arrive while the form holds five, the first makes six and the second is cut off,
  // because the slice keeps the earliest ones.
  const addPicture = (picture: string) =>
    onChange(({ pictures }) => ({ pictures: [...pictures, picture].slice(0, MOST_PICTURES) }));
  const selector = (field: Choice) => (
    <EditCell
      key={field}
      title={CHOICES[field].title}
      required
      isSelector
      selectorValue={form[field]}
      config={{ placeholder: '请选择' }}
      rightElement={<SelectorArrow />}
      onChange={() => {
        // Closes the keyboard left open by a text field before the picker appears.
        Keyboard.dismiss();
        setChoosing(field);
      }}
    />
  );

  return (
    <>
      <FormPage contentStyle={styles.page} scrollEnabled={!dragging}>
        <FormHeading text="项目信息" />
        <EditCell
          title="项目logo"
          required
          rightElementMode
          rightElement={
            <ImageButton
              image={form.cover ? { uri: form.cover } : noPicture}
              label="选择项目logo"
              imageStyle={styles.logo}
              onPress={() => pickPicture((cover) => onChange(() => ({ cover })))}
            />
          }
        />
        <EditCell
          title="项目名称"
          required
          config={{ placeholder: '请填写', defaultValue: form.title, blurOnSubmit: true }}
          onChange={(title) => onChange(() => ({ title }))}
        />
        {(Object.keys(CHOICES) as Choice[]).map(selector)}
        <EditCell
          title="商业BP"
          isSelector
          selectorValue={form.plan && (planText ?? form.plan.fileName)}
          selectorTextStyle={form.plan && styles.plan}
          config={{ placeholder: '待上传' }}
          rightElement={<SelectorArrow />}
          onChange={openPlan}
        />
        <TextAreaCell
          title="项目简介"
          required
          maxLength={500}
          placeholder="详细的介绍会让潜在合伙人更好的了解你的项目哦(50~500字)"
          defaultValue={form.description}
          value={props.counted ? form.description : undefined}
          onChangeText={(description) => onChange(() => ({ description }))}
        />
        <ImageUploadField
          title="图文详情(图片过长时请剪切成多张上传)"
          required
          images={form.pictures}
          max={MOST_PICTURES}
          onAddImage={() => pickPicture(addPicture, { cropping: false })}
          onCloseImage={(picture) =>
            onChange(({ pictures }) => ({ pictures: pictures.filter((other) => other !== picture) }))
          }
          onDataChange={(pictures) => onChange(() => ({ pictures }))}
          onDragStart={() => setDragging(true)}
          onDragEnd={() => setDragging(false)}
        />
        {props.children}
      </FormPage>
      <PickerModal
        visible={!!choice}
        pickerTitle={choice?.pickerTitle}
        pickerData={choice?.options}
        selectedValue={choice && selectionOf(choice.options, form[choosing])}
        onConfirm={(values) => {
          // Only the last of the confirmed values is stored, so `['a', 'b']` sets the field to
          // `'b'`. The field name is read before `choosing` is cleared, which also closes the
          // picker.
          if (choosing) onChange(() => ({ [choosing]: values.at(-1) }));
          setChoosing(undefined);
        }}
        onCancel={() => setChoosing(undefined)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: 15 },
  logo: { width: 50, height: 50, borderRadius: 5 },
  plan: { color: themeConstants.MAIN_COLOR },
});
