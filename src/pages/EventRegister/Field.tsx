/*
 * Chooses the input widget for one form field and translates between the stored answer and what
 * that widget expects. kindOf decides the kind, and the answer's type depends on it: text, a list,
 * a picked file or video, or a boolean. The component keeps no state. Changes go back through
 * onAnswer as a complete new answer, while pickers and uploads are opened by the parent's
 * callbacks, which must supply the answer themselves.
 */
import type { PickedVideo } from '../../platform/types';
import type { Navigation } from '../../shell/navigation';
import type { FormField } from '../../store/records/form';
import { CheckboxField } from '../../ui/forms/CheckboxField';
import type { DragSortImageGridProps } from '../../ui/forms/DragSortImageGrid';
import { FileUploadField } from '../../ui/forms/FileUploadField';
import { ImageUploadField } from '../../ui/forms/ImageUploadField';
import { OptionSelectField } from '../../ui/forms/OptionSelectField';
import { PickerItemTop } from '../../ui/forms/PickerItemTop';
import { IdeaPickerField, UserPickerField } from '../../ui/forms/RecordPickerField';
import { TextInputField } from '../../ui/forms/TextInputField';
import { VideoUploadField } from '../../ui/forms/VideoUploadField';
import { type Answer, kindOf, type PlanFile } from './answers';

export interface FieldProps {
  field: FormField;
  /**
   * Undefined means that there is no answer, which is also what removing a video or file reports.
   */
  answer: Answer | undefined;
  /** The form was opened with this answer. If it names a project or member, it can't be changed. */
  prefilled: boolean;
  navigation: Navigation;
  onAnswer: (answer: Answer | undefined) => void;
  onOpenPicker: () => void;
  onAddVideo: () => void;
  onAddImage: () => void;
  onOpenFile: () => void;
  onDrag: Pick<DragSortImageGridProps, 'onDragStart' | 'onDragEnd'>;
}

/** Draws the widget for one field of the form. */
export function Field({ field, answer, prefilled, navigation, onAnswer, ...on }: FieldProps) {
  const { title, required, multi } = field;
  const common = { title, required };
  // Answers that aren't text become undefined here, so the text and picker widgets never receive a
  // list or an object.
  const text = typeof answer === 'string' ? answer : undefined;
  const clear = () => onAnswer(undefined);
  // There is no default case: for a kind that isn't listed, the function returns undefined.
  switch (kindOf(field)) {
    case 'picker':
      return <PickerItemTop {...common} value={text} onPress={on.onOpenPicker} />;
    case 'options':
      return (
        <OptionSelectField
          {...common}
          multi={multi}
          options={field.options ?? []}
          value={answer as string | string[]}
          onSelect={onAnswer}
        />
      );
    case 'video':
      return (
        <VideoUploadField
          {...common}
          videoDic={answer as PickedVideo | string}
          onUpload={on.onAddVideo}
          onClose={clear}
        />
      );
    case 'image': {
      // Anything but a list counts as no pictures. Removing one reports a new list without the
      // entries equal to it, so [a, b] becomes [b] when a is removed, and removing the last one
      // leaves an empty list, not undefined.
      const images = Array.isArray(answer) ? answer : [];
      return (
        <ImageUploadField
          {...common}
          images={images}
          max={field.max}
          onAddImage={on.onAddImage}
          onCloseImage={(picture) => onAnswer(images.filter((other) => other !== picture))}
          onDataChange={onAnswer}
          {...on.onDrag}
        />
      );
    }
    case 'file':
      return (
        <FileUploadField
          {...common}
          fileDic={answer as PlanFile | string}
          onUpload={on.onOpenFile}
          onClose={clear}
        />
      );
    case 'idea':
    case 'user': {
      // The name and id are stored together as one text, so name A with id 7 becomes "A^7". The
      // same text is passed back to the picker as its value.
      const onChange = (id: number | string, name: string) => onAnswer(`${name}^${id}`);
      // Only these two kinds are locked when prefilled; the other widgets stay editable.
      const props = { ...common, navigation, disabled: prefilled, onChange };
      return field.idea ? (
        <IdeaPickerField {...props} ideaString={text} />
      ) : (
        <UserPickerField {...props} userString={text} />
      );
    }
    case 'checkbox':
      // Only true counts as ticked. The first press turns a missing answer into true and the next
      // one makes it false, so an unticked box doesn't go back to undefined.
      return <CheckboxField {...common} status={answer === true} onPress={() => onAnswer(answer !== true)} />;
    case 'text':
      return (
        <TextInputField
          {...common}
          multi={multi}
          value={text}
          placeholderText="请输入"
          onChangeText={onAnswer}
        />
      );
  }
}
