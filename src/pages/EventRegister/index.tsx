/*
 * Draws a form from its field descriptions and passes the finished answers on. useAnswers holds
 * the values by field title, the fields report their changes to it, and the submit button hands
 * form and answers to useSubmit, which sends them where targetOf points. Fields that need a picker
 * share one PickerModal, controlled by the `picking` state.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { alert } from '../../platform/dialogs';
import { pickerAreasExact, pickerIndustries } from '../../shell/commonUtils';
import type { ScreenProps } from '../../shell/navigation';
import { useAppSelector } from '../../shell/store';
import { useOnClose } from '../../shell/useOnce';
import type { FormField } from '../../store/records/form';
import { heldClub } from '../../store/reducers/eventReducer';
import { palette, themeConstants } from '../../theme';
import { FormPage } from '../../ui/forms/FormPage';
import { PickerModal } from '../../ui/forms/PickerModal';
import { type PickerData, selectionOf } from '../../ui/forms/pickerWheels';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { UploadProgress } from '../../ui/forms/UploadProgress';
import { useUnsaved } from '../../ui/forms/useUnsaved';
import { Field } from './Field';
import { targetOf } from './target';
import { useAnswers } from './useAnswers';
import { useSubmit } from './useSubmit';

/**
 * Used when the route brings no instruction or an empty one.
 */
const INSTRUCTION = '请认证填写报名表格。提交后会有专人联系您。';

/** Shows any form that the server defines. The route's parameters tell where to send the answers. */
export default function EventRegister({ navigation, route }: ScreenProps<'EventRegister'>) {
  const { params } = route;
  // Copied once, because another event or club may be opened while this form is being filled in.
  const [event] = useState(useAppSelector((state) => state.Event.detail));
  // The initial value of useState counts only on the first render, so a club that reaches the
  // store later doesn't change this form.
  const [club] = useState(useAppSelector(heldClub(params.groupId)));
  // With a groupId only the club's form counts. Otherwise a form from the route goes before that
  // of the open event, and without either the page shows no fields.
  const form = (params.groupId ? club?.form : (params.form ?? event?.form)) ?? [];

  // Answers are keyed by title, so two fields with the same title share one value.
  const { answers, changed, answer, addImage, addVideo, openFile } = useAnswers(
    form,
    params.form_data ?? [],
    navigation,
  );
  // If the parameters name no target, the form can still be filled in, but submit shows an error
  // instead of sending.
  const { loading, progress, submit } = useSubmit(targetOf(params, event), navigation);
  // The field whose picker is open, or undefined while the picker is closed. It also decides which
  // title receives the confirmed value.
  const [picking, setPicking] = useState<FormField>();
  const choices = picking ? choicesOf(picking) : [];
  // The page must not scroll while something in a field is being dragged, or both would follow the
  // same finger.
  const [dragging, setDragging] = useState(false);

  // Confirming doesn't close the form by itself. onDelete receives a function that goes back, and
  // whoever passed onDelete decides when to call it.
  const remove = () =>
    alert(
      null,
      '请确认是否要删除',
      [
        { text: '确认', style: 'destructive', onPress: () => params.onDelete?.(() => navigation.goBack()) },
        { text: '取消', style: 'cancel' },
      ],
      { cancelable: true },
    );
  useUnsaved(changed, navigation, {
    header: {
      headerTitle: '',
      button: params.asset_id ? { title: '删除', onPress: remove, destructive: true } : undefined,
    },
  });
  useOnClose(params.callBack);

  return (
    <>
      <FormPage contentStyle={styles.content} scrollEnabled={!dragging}>
        <View style={styles.instruction}>
          <Text style={styles.heading}>填写须知:</Text>
          <Text style={styles.text}>{(params.instruction || INSTRUCTION).replaceAll('\\n', '\n')}</Text>
        </View>
        {form.map((field, index) => (
          <Field
            // biome-ignore lint/suspicious/noArrayIndexKey: titles may repeat, and fields stay in their places
            key={index}
            field={field}
            answer={answers[field.title]}
            prefilled={!!params.form_data?.some(({ title }) => title === field.title)}
            navigation={navigation}
            onAnswer={(value) => answer(field.title, value)}
            onOpenPicker={() => setPicking(field)}
            onAddVideo={() => addVideo(field.title)}
            onAddImage={() => addImage(field.title)}
            onOpenFile={() => openFile(field.title)}
            onDrag={{ onDragStart: () => setDragging(true), onDragEnd: () => setDragging(false) }}
          />
        ))}
        <UploadProgress progress={progress} />
        <SubmitButton
          title="提交"
          busy={loading}
          style={styles.submit}
          onPress={() => submit(form, answers)}
        />
      </FormPage>
      <PickerModal
        visible={!!picking}
        pickerTitle={picking?.title}
        pickerData={choices}
        selectedValue={selectionOf(choices, picking && (answers[picking.title] as string))}
        onConfirm={(values) => {
          // Only the last value is stored: ['a', 'b'] becomes 'b'. When the picker opens again,
          // selectionOf has to find the selection from that one value and the choices.
          if (picking) answer(picking.title, values.at(-1));
          setPicking(undefined);
        }}
        onCancel={() => setPicking(undefined)}
      />
    </>
  );
}

/**
 * Area goes before industry, and both before the field's own options. kindOf likewise makes area
 * and industry fields pickers whatever their options are.
 */
function choicesOf({ area, industry, options = [] }: FormField): PickerData {
  if (area) return pickerAreasExact;
  return industry ? pickerIndustries : options;
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 15 },
  instruction: {
    marginTop: 15,
    padding: 15,
    borderRadius: 5,
    backgroundColor: themeConstants.SELECTABLE_BACK_COLOR,
  },
  heading: { fontSize: 15, lineHeight: 22, fontWeight: 'bold', color: themeConstants.TEXT_COLOR },
  text: { marginTop: 4, fontSize: 14, lineHeight: 21, color: palette.inkSoft },
  submit: { marginTop: 40 },
});
