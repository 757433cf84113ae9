/*
 * Draws the fields for both new and existing listings, and leaves the form itself to the parent.
 * Edits go up as functions from the old form to the new one, so changes that arrive close
 * together, or after a wait for the picture picker, build on each other. `rowsFor` decides which
 * rows appear for the occasion; a row with a `picker` opens the shared modal, and the others are
 * typed. The business plan can also arrive from outside through an event.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { Keyboard, StyleSheet, Text } from 'react-native';
import { events } from '../../platform/events';
import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { imageMultiplePickerConfig } from '../../shell/commonUtils';
import type { Navigation } from '../../shell/navigation';
import { withPrivateToken } from '../../shell/withPrivateToken';
import type { RecruitOptions } from '../../store/records/recruit';
import { themeConstants } from '../../theme';
import { EditCell } from '../../ui/forms/EditCell';
import { FileUploadField } from '../../ui/forms/FileUploadField';
import { FormHeading } from '../../ui/forms/FormHeading';
import { FormPage } from '../../ui/forms/FormPage';
import { ImageUploadField } from '../../ui/forms/ImageUploadField';
import { PickerModal } from '../../ui/forms/PickerModal';
import { type PickerData, selectionOf } from '../../ui/forms/pickerWheels';
import { SelectorArrow } from '../../ui/forms/SelectorArrow';
import { TextAreaCell } from '../../ui/forms/TextAreaCell';
import {
  type Answer,
  answerFrom,
  type ListingForm,
  levelsOf,
  type Occasion,
  type Row,
  rowsFor,
} from './listing';
import { useRecruitOptions } from './useRecruitOptions';

interface ListingFieldsProps {
  form: ListingForm;
  /**
   * Takes a function and not a finished form: a parent must apply it to its latest form.
   */
  onChange: (change: (form: ListingForm) => ListingForm) => void;
  occasion: Occasion;
  options?: RecruitOptions;
  navigation: Navigation;
  /** The buttons below the fields. */
  children: ReactNode;
}

/**
 * Each `key` names a list in the form, and `max` limits both the field and what `addPicture`
 * keeps.
 */
const pictureGroups = [
  { key: 'licenses', title: '行业相关资质(食品药品行业需另上传其相应资质)', max: 2 },
  { key: 'onepagers', title: '图文详情(图片过长时请剪切成多张上传)', max: 6 },
] as const;

/** The fields of a quick-recruit listing. */
export function ListingFields(props: ListingFieldsProps) {
  const { form, onChange, occasion, navigation } = props;
  const { answers, plan } = form;
  // Typed by answer key so that any row can look up its choices, although only some rows have
  // them.
  const options: Partial<Record<Answer, unknown>> = useRecruitOptions(props.options);
  const [picking, setPicking] = useState<Row>();
  // Empty while no picker is open, and also when the options hold nothing for the row.
  const choices = (picking ? (options[picking.key] ?? []) : []) as PickerData;
  // Scrolling is off while a picture is dragged, so the page doesn't move along with it.
  const [dragging, setDragging] = useState(false);

  // Replaces one answer and copies the rest, leaving the earlier form object unchanged.
  const answer = (key: Answer, value: string) =>
    onChange((before) => ({ ...before, answers: { ...before.answers, [key]: value } }));

  // Another app can hand over the business plan at any moment.
  const takePlan = useEffectEvent((file: Extract<ListingForm['plan'], { filePath: string }>) =>
    onChange((before) => ({ ...before, plan: file })),
  );
  // Subscribes once. `takePlan` still reaches the current `onChange`, and what `events.on` returns
  // serves as the effect's cleanup.
  useEffect(() => events.on('KinmoraDidChoosePlanPDF', (file) => takePlan(file)), []);
  // With no plan yet, the page with the upload example opens. A stored plan has a `url` and opens
  // in the viewer, once its address has been given a token. A plan just chosen has a `filePath`
  // instead and opens nothing.
  async function openPlan() {
    if (!plan) navigation.navigate('UploadExample');
    else if ('url' in plan) navigation.navigate('PDFViewer', { uri: await withPrivateToken(plan.url) });
  }

  // Both picture lists change through here; `change` gets the latest list, not the one from the
  // last render.
  const pictures = (key: 'licenses' | 'onepagers', change: (list: string[]) => string[]) =>
    onChange((before) => ({ ...before, [key]: change(before[key]) }));
  // The new picture goes to the end before the cut, so a full list stays as it is: with a `max` of
  // 2, adding 'c' to ['a', 'b'] gives ['a', 'b'].
  const addPicture = (key: 'licenses' | 'onepagers', max: number) =>
    ImagePickerManager.showImagePicker(
      { ...imageMultiplePickerConfig, allowsEditing: false },
      // The picker has already told the member about a failure.
      ({ uri, data }) => uri && data && pictures(key, (list) => [...list, uri].slice(0, max)),
    );

  return (
    <>
      <FormPage contentStyle={styles.content} scrollEnabled={!dragging}>
        <FormHeading text="商家入驻申请" />
        {rowsFor(occasion).map(({ laterUnit, ...row }) => (
          <EditCell
            key={row.key}
            required
            title={row.title}
            isSelector={!!row.picker}
            selectorValue={answers[row.key]}
            config={{
              value: answers[row.key] ?? '',
              placeholder: row.placeholder ?? (row.picker ? '请选择' : '请填写'),
              maxLength: row.max,
              inputMode: row.unit ? 'numeric' : undefined,
            }}
            rightElement={
              row.picker ? (
                <SelectorArrow />
              ) : row.unit ? (
                <Text style={styles.unit}>{(!occasion.isNew && laterUnit) || row.unit}</Text>
              ) : null
            }
            onChange={(text) => {
              // Rows with a unit hold digits only, whatever is typed or pasted: '1,200' becomes
              // '1200'. The answer remains a string.
              if (!row.picker) return answer(row.key, row.unit ? text.replace(/\D/g, '') : text);
              Keyboard.dismiss();
              // Opens the modal, which takes its title, choices and selected value from this row.
              setPicking(row);
            }}
          />
        ))}
        <TextAreaCell
          required
          title="项目核心和亮点"
          placeholder="请描述项目的差异性和特点(50~500字)"
          maxLength={500}
          defaultValue={answers.highlights}
          value={occasion.isNew ? (answers.highlights ?? '') : undefined}
          inputStyle={styles.highlights}
          onChangeText={(text) => answer('highlights', text)}
        />
        <FileUploadField
          title={occasion.isNew ? '招商手册' : '招商手册(选填)'}
          fileDic={plan}
          onUpload={openPlan}
          onClose={() => onChange((before) => ({ ...before, plan: undefined }))}
        />
        {pictureGroups.map(({ key, title, max }) => (
          <ImageUploadField
            key={key}
            required
            title={title}
            max={max}
            images={form[key]}
            onAddImage={() => addPicture(key, max)}
            onCloseImage={(picture) => pictures(key, (list) => list.filter((one) => one !== picture))}
            onDataChange={(sorted) => pictures(key, () => sorted)}
            onDragStart={() => setDragging(true)}
            onDragEnd={() => setDragging(false)}
          />
        ))}
        {props.children}
      </FormPage>
      <PickerModal<string>
        visible={!!picking}
        pickerTitle={picking?.picker}
        pickerData={choices}
        selectedValue={
          picking?.key === 'vertical'
            ? levelsOf(answers.vertical)
            : selectionOf(choices, picking && answers[picking.key])
        }
        onConfirm={(values) => {
          // The key goes along because the industry is picked in levels but kept as one string,
          // which `levelsOf` splits again for the wheels.
          if (picking) answer(picking.key, answerFrom(picking.key, values));
          // Closes the modal after the row has been used; the key would be gone the other way
          // round in a later read.
          setPicking(undefined);
        }}
        onCancel={() => setPicking(undefined)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 15 },
  unit: { marginLeft: 6, fontSize: themeConstants.TEXT_FONT, color: themeConstants.TEXT_COLOR },
  highlights: { height: 140 },
});
