/*
 * Draws the fields of an event form and reports each edit to the owner, who holds the form. What
 * is kept here is only passing state: which picker is open and whether a picture is being dragged.
 * Rows for city, limits and times open one of two shared pickers, and confirming writes the result
 * under the field that opened it. Edits travel as functions from the current form to the changed
 * fields, so a late one does not undo others.
 */
import { type ReactNode, useState } from 'react';
import { Keyboard, StyleSheet } from 'react-native';
import { FEATURES, pickerAreas } from '../../shell/commonUtils/choices';
import { twoDigits } from '../../shell/commonUtils/dayText';
import type { EventRecord } from '../../store/records/event';
import { DateRangeCell } from '../../ui/forms/DateRangeCell';
import { EditCell } from '../../ui/forms/EditCell';
import { EventTimePicker } from '../../ui/forms/EventTimePicker';
import { FormHeading } from '../../ui/forms/FormHeading';
import { FormPage } from '../../ui/forms/FormPage';
import { ImageUploadField } from '../../ui/forms/ImageUploadField';
import { PickerModal } from '../../ui/forms/PickerModal';
import { type PickerData, selectionOf } from '../../ui/forms/pickerWheels';
import { pickPicture } from '../../ui/forms/pickPicture';
import { SelectorArrow } from '../../ui/forms/SelectorArrow';
import { TextAreaCell } from '../../ui/forms/TextAreaCell';
import { EventTagList, toggled } from '../EventTagList';
import type { EventForm } from './eventForm';

/**
 * These names are also fields of EventForm. That lets the picker read form[choosing] and write
 * back under the same key.
 */
type Choice = 'location' | 'max_users' | 'max_ideas';
type Time = 'start_at' | 'end_at';

/**
 * The wheels work with texts, so texts(3, 4) gives ['3', '4']. A picked limit is therefore stored
 * as text, while one from the server may be a number.
 */
const texts = (...numbers: number[]) => numbers.map(String);

/**
 * The rows are made from this object's keys, so its order is the order on the page: city, people,
 * projects. A further choice needs an entry here and its name in Choice.
 */
const CHOICES: Record<Choice, { title: string; pickerTitle: string; options: PickerData }> = {
  location: { title: '活动城市', pickerTitle: '请选择活动城市', options: pickerAreas },
  max_users: {
    title: '人数上限',
    pickerTitle: '请选择参加人数',
    options: texts(10, 30, 50, 70, 90, 110, 130, 150, 170, 190, 200),
  },
  max_ideas: { title: '项目上限', pickerTitle: '请选择项目数量', options: texts(3, 4, 5, 6, 7) },
};
const TIMES: Record<Time, string> = { start_at: '请选择开始时间', end_at: '请选择结束时间' };

/**
 * Limits both the upload field and the list in addPicture.
 */
const MOST_PICTURES = 6;

/**
 * The owner keeps the form and must apply the changes it gets; otherwise the picked values would
 * not show up here.
 */
interface EventFieldsProps {
  title: string;
  form: EventForm;
  /**
   * Receives a function from the current form to its changes: pictures arrive late, when the form has changed
   * already.
   */
  onChange: (change: (form: EventForm) => Partial<EventForm>) => void;
  /** What the reviewers want to be changed. */
  warnings?: Pick<EventRecord, 'title_instruction' | 'description_instruction'>;
  /** The buttons below the fields. */
  children: ReactNode;
}

/** The fields of an event's form, for a new event and a published one. */
export function EventFields({ title, form, onChange, warnings, children }: EventFieldsProps) {
  // The field whose picker is open, or undefined when it is closed. One PickerModal serves all
  // three fields this way.
  const [choosing, setChoosing] = useState<Choice>();
  // The same for the two times. The form holds the full text, but the row leaves out the year:
  // slice(5) turns '2026-03-05 19:00' into '03-05 19:00'.
  const [timing, setTiming] = useState<Time>();
  // Turns off the page's scrolling while a picture is dragged, so that the same gesture does not
  // move the page as well.
  const [dragging, setDragging] = useState(false);
  const choice = choosing && CHOICES[choosing];
  // Returns a handler for the given time, so it can be called while rendering. The keyboard is
  // closed first to make room for the picker.
  const time = (which: Time) => () => {
    Keyboard.dismiss();
    setTiming(which);
  };
  // Appends to the pictures the form has when this one arrives, so two that arrive in turn are
  // both kept. The cut holds the limit: with five pictures and two more arriving, the sixth stays
  // and the seventh is dropped.
  const addPicture = (picture: string) =>
    onChange(({ choosedImages }) => ({ choosedImages: [...choosedImages, picture].slice(0, MOST_PICTURES) }));

  return (
    <>
      <FormPage contentStyle={styles.page} scrollEnabled={!dragging}>
        <FormHeading text={title} />
        <EditCell
          title="活动名称"
          required
          warningText={warnings?.title_instruction}
          config={{ placeholder: '主题明确更有号召力', maxLength: 30, defaultValue: form.title }}
          onChange={(text) => onChange(() => ({ title: text }))}
        />
        {(Object.keys(CHOICES) as Choice[]).map((field) => (
          <EditCell
            key={field}
            title={CHOICES[field].title}
            required
            isSelector
            selectorValue={form[field] === undefined ? undefined : String(form[field])}
            config={{ placeholder: '请选择' }}
            rightElement={<SelectorArrow />}
            onChange={() => {
              // The row is a selector, so its onChange means a tap and not typing. A keyboard left
              // open by another field has to go before the picker appears.
              Keyboard.dismiss();
              setChoosing(field);
            }}
          />
        ))}
        <DateRangeCell
          middleText="至"
          startYear={form.start_at?.slice(5)}
          endYear={form.end_at?.slice(5)}
          onStart={time('start_at')}
          onEnd={time('end_at')}
        />
        <EditCell
          title="场地名称"
          required
          config={{ placeholder: '请输入场地名称', maxLength: 30, defaultValue: form.venue_name }}
          onChange={(text) => onChange(() => ({ venue_name: text }))}
        />
        <TextAreaCell
          title="场地具体地址"
          required
          maxLength={200}
          placeholder="请输入具体地址，如省市区街道门牌号"
          inputStyle={styles.address}
          defaultValue={form.venue_address}
          onChangeText={(text) => onChange(() => ({ venue_address: text }))}
        />
        <EventTagList
          tags={FEATURES}
          selectedTags={form.selectedTags}
          tagContainer={styles.features}
          onPress={(tag) => onChange(({ selectedTags }) => ({ selectedTags: toggled(selectedTags, tag) }))}
        />
        <TextAreaCell
          title="活动介绍"
          required
          maxLength={150}
          placeholder="请详细介绍一下本次活动的安排及活动要求吧"
          inputStyle={styles.description}
          warningText={warnings?.description_instruction}
          defaultValue={form.description}
          value={form.description}
          onChangeText={(text) => onChange(() => ({ description: text }))}
        />
        <ImageUploadField
          title="场地照片(请提供3~6张多角度实拍图片)"
          required
          images={[...form.choosedImages]}
          max={MOST_PICTURES}
          onAddImage={() => pickPicture(addPicture, { cropping: false })}
          onCloseImage={(picture) =>
            onChange(({ choosedImages }) => ({
              choosedImages: choosedImages.filter((other) => other !== picture),
            }))
          }
          onDataChange={(choosedImages) => onChange(() => ({ choosedImages }))}
          onDragStart={() => setDragging(true)}
          onDragEnd={() => setDragging(false)}
        />
        {children}
      </FormPage>
      <PickerModal
        visible={!!choice}
        pickerTitle={choice?.pickerTitle}
        pickerData={choice?.options}
        selectedValue={choice && selectionOf(choice.options, String(form[choosing] ?? ''))}
        onConfirm={(values) => {
          // Joins the values of all wheels with a space: ['江苏', '苏州'] becomes '江苏 苏州', the form in
          // which requestBody later splits the location. A single wheel gives its value unchanged,
          // such as '30'.
          if (choosing) onChange(() => ({ [choosing]: values.join(' ') }));
          setChoosing(undefined);
        }}
        onCancel={() => setChoosing(undefined)}
      />
      <EventTimePicker
        visible={!!timing}
        pickerTitle={timing && TIMES[timing]}
        defaultDate={timing && form[timing]}
        onConfirm={([year, month = '', day = '', , hour = '', minute = '']) => {
          // The picker's fourth value is skipped. The others are padded to the fixed form
          // "YYYY-MM-DD HH:mm", so year 2026, month 3, day 5, hour 9 and minute 5 give '2026-03-05
          // 09:05'. The row's slice(5) relies on this width.
          const text = `${year}-${twoDigits(month)}-${twoDigits(day)} ${twoDigits(hour)}:${twoDigits(minute)}`;
          // The check narrows the type, as timing may be undefined; the key is then the time whose
          // picker was open.
          if (timing) onChange(() => ({ [timing]: text }));
          setTiming(undefined);
        }}
        onCancel={() => setTiming(undefined)}
      />
    </>
  );
}

/**
 * The two heights set the size of the text areas: the address gets a low one, the description
 * three times as much.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: 15 },
  address: { height: 40 },
  features: { marginVertical: 15 },
  description: { height: 120 },
});
