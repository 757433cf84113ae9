/*
 * A form shared by work and education entries, with the differing texts, checks and the degree
 * field supplied through props. The entry is turned into strings for inputs and pickers, edited in
 * local state, then checked and turned back into years as numbers. The caller gets the result
 * through onSave and owns the request, including the saving and deleting flags. One picker modal
 * serves start, end and degree.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { compareStartEnd, startYears, tidyBlanks } from '../shell/commonUtils';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { Navigation } from '../shell/navigation';
import type { ExperienceRecord } from '../store/records/member';
import { DateRangeCell } from '../ui/forms/DateRangeCell';
import { EditCell } from '../ui/forms/EditCell';
import { FormPage } from '../ui/forms/FormPage';
import { PickerModal } from '../ui/forms/PickerModal';
import { SaveOrDelete } from '../ui/forms/SaveOrDelete';
import { SelectorArrow } from '../ui/forms/SelectorArrow';
import { TextAreaCell } from '../ui/forms/TextAreaCell';
import { useUnsaved } from '../ui/forms/useUnsaved';
import { formStyles } from './formStyles';

/**
 * Both the label in the picker and the value kept in the form for an end year of 0. The
 * conversions in begin and save must agree on it.
 */
const NOW = '至今';

const DEGREES = ['专科及以下', '本科', '研究生', '博士', '博士后'];

/**
 * The keys are also keys of the form's state, since confirming a picker writes its value under the
 * open picker's key. The years are strings here because the form holds strings.
 */
const pickers = {
  start: { title: '请选择开始时间', data: startYears.map(String) },
  end: { title: '请选择结束时间', data: [NOW, ...startYears.map(String)] },
  degree: { title: '请选择学历', data: DEGREES },
};

interface Field {
  title: string;
  placeholder: string;
  /** The reviewers' remark about this field. */
  warning?: string;
}

/**
 * For place and subject. The field about uses the plain Field, as its text is never checked.
 */
interface CheckedField extends Field {
  isValid: (text: string) => boolean;
  /** The message if the text isn't valid. */
  mistake: string;
}

/** An entry about work or education in the form. */
export interface Experience {
  /** The company or school. */
  place: string;
  /** The position or major. */
  subject: string;
  /**
   * Empty if the entry has none. It is required only when hasDegree is set.
   */
  degree: string;
  start_year: number;
  /** 0 stands for "until now". */
  end_year: number;
  /**
   * Passed through tidyBlanks before it gets to onSave.
   */
  about: string;
}

interface ExperienceEditorProps {
  navigation: Navigation;
  /** The entry to change. Without it a new one is added. */
  exp?: ExperienceRecord;
  /** The initial texts of the fields. */
  first: Pick<Experience, 'place' | 'subject' | 'about'>;
  place: CheckedField;
  subject: CheckedField;
  about: Field;
  /** Shows the field for the degree, which only education has. */
  hasDegree?: boolean;
  /**
   * Both flags are handed to the buttons. This form never sets them itself.
   */
  saving: boolean;
  deleting: boolean;
  /**
   * Called only after all checks have passed.
   */
  onSave: (experience: Experience) => unknown;
  onDelete: () => void;
}

/** The form for an entry about work or education. */
export function ExperienceEditor(props: ExperienceEditorProps) {
  const { navigation, exp, first, place, subject, about, hasDegree, saving, deleting } = props;
  // Fixed on mount as the baseline for unsaved changes. An entry from 2015 with end year 0 gives
  // "2015" and 至今, while a new entry starts with an empty start and 至今.
  const [begin] = useState(() => ({
    ...first,
    degree: exp?.degree ?? '',
    start: exp ? String(exp.start_year) : '',
    end: exp?.end_year ? String(exp.end_year) : NOW,
  }));
  const [typed, setTyped] = useState(begin);
  const [choosing, setChoosing] = useState<keyof typeof pickers>();
  const type = (some: Partial<typeof begin>) => setTyped((before) => ({ ...before, ...some }));
  // Comparing the JSON texts works because merging keeps the order of begin's keys. Text typed and
  // then restored counts as unchanged.
  useUnsaved(JSON.stringify(typed) !== JSON.stringify(begin), navigation);

  function choose(what: keyof typeof pickers) {
    Keyboard.dismiss();
    setChoosing(what);
  }

  // Returns the first mistake in the order of the fields on screen, or undefined if there is none.
  // The end needs no check for being empty, as it starts as 至今 or a year.
  function mistake(): string | undefined {
    if (!place.isValid(typed.place)) return place.mistake;
    if (hasDegree && !typed.degree) return '学历不能为空';
    if (!subject.isValid(typed.subject)) return subject.mistake;
    if (!typed.start) return '开始时间不能为空';
    // Comes after the check for an empty start, so the comparison gets a start to work with. An
    // equal start and end are meant to pass, as the message says.
    if (!compareStartEnd(typed.start, typed.end)) return '开始时间应小于等于结束时间';
  }

  function save() {
    Keyboard.dismiss();
    const wrong = mistake();
    if (wrong) return DropDownHolder.showError('提示', wrong);
    // Takes start and end out, so the result carries start_year and end_year in their place.
    const { start, end, ...texts } = typed;
    // For example, "2015" and 至今 become 2015 and 0, and an end of "2018" becomes 2018. The tidied
    // about must follow the spread, or the raw text would win.
    return props.onSave({
      ...texts,
      about: tidyBlanks(typed.about),
      start_year: Number(start),
      end_year: end === NOW ? 0 : Number(end),
    });
  }

  // Renders place or subject, the two required texts, as an input controlled by the form's state.
  const text = ({ title, placeholder, warning }: CheckedField, field: 'place' | 'subject') => (
    <EditCell
      title={title}
      required
      config={{ value: typed[field], placeholder, maxLength: 30 }}
      warningText={warning}
      onChange={(value) => type({ [field]: value })}
    />
  );
  // The delete handler is passed on only for an existing entry, and the same condition switches
  // the button from 添加 to 保存.
  return (
    <>
      <FormPage contentStyle={formStyles.content}>
        {text(place, 'place')}
        {hasDegree ? (
          <EditCell
            title="学历"
            required
            isSelector
            selectorValue={typed.degree}
            config={{ placeholder: pickers.degree.title }}
            rightElement={<SelectorArrow />}
            onChange={() => choose('degree')}
          />
        ) : null}
        {text(subject, 'subject')}
        <DateRangeCell
          startYear={typed.start}
          endYear={typed.end}
          onStart={() => choose('start')}
          onEnd={() => choose('end')}
        />
        <TextAreaCell
          title={about.title}
          placeholder={about.placeholder}
          warningText={about.warning}
          defaultValue={begin.about}
          maxLength={500}
          onChangeText={(value) => type({ about: value })}
        />
        <SaveOrDelete
          title={exp ? '保存' : '添加'}
          saving={saving}
          deleting={deleting}
          onSave={save}
          onDelete={exp && props.onDelete}
        />
      </FormPage>
      <PickerModal
        visible={!!choosing}
        pickerTitle={choosing && pickers[choosing].title}
        pickerData={choosing && pickers[choosing].data}
        selectedValue={choosing && typed[choosing] ? [typed[choosing]] : undefined}
        onConfirm={([value]) => {
          // Each picker here has a single column, so the first value is enough. It must be stored
          // before choosing is cleared, which closes the modal.
          if (choosing) type({ [choosing]: value });
          setChoosing(undefined);
        }}
        onCancel={() => setChoosing(undefined)}
      />
    </>
  );
}
