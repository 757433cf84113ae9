/*
 * Connects the shared experience form to the requests for education entries. The `exp` in the
 * route decides the mode: with it the fields start from that entry and saving edits it, without it
 * they start empty and saving creates one. The form speaks of place, subject and about, so `save`
 * renames these before the request goes to `useExperienceChanges`, whose flags come back to the
 * form.
 */
import { validateCompany, validateJob } from '../shell/commonUtils';
import type { ScreenProps } from '../shell/navigation';
import { createEduExp, deleteEduExp, editEduExp } from '../store/actions/profileActions';
import { type Experience, ExperienceEditor } from './ExperienceEditor';
import { useExperienceChanges } from './useExperienceChanges';

/** Adds, changes or deletes an entry about the member's education. */
export default function AddEditEdu({ navigation, route }: ScreenProps<'AddEditEdu'>) {
  const { exp } = route.params;
  const changes = useExperienceChanges(navigation);

  function save({ place, subject, about, degree, start_year, end_year }: Experience) {
    const body = { school: place, major: subject, degree, start_year, end_year, description: about };
    changes.save(exp ? editEduExp(body, exp.id) : createEduExp(body));
  }

  // Without `exp` there is no id to delete, so `onDelete` then does nothing.
  return (
    <ExperienceEditor
      navigation={navigation}
      exp={exp}
      first={{ place: exp?.school ?? '', subject: exp?.major ?? '', about: exp?.description ?? '' }}
      place={{
        title: '学校',
        placeholder: '2~30字符不能包含特殊符号',
        warning: exp?.school_instruction,
        isValid: validateCompany,
        mistake: '学校2~30字符不能包含特殊符号',
      }}
      hasDegree
      subject={{
        title: '专业',
        placeholder: '2~30字符不能包含特殊字符',
        warning: exp?.major_instruction,
        isValid: validateJob,
        mistake: '专业2~30字符不能包含特殊字符',
      }}
      about={{
        title: '教育描述',
        placeholder: '描述您在学校期间取得的成就或参与的活动等，有助于合伙人更深入的了解您哦',
        warning: exp?.description_instruction,
      }}
      saving={changes.saving}
      deleting={changes.deleting}
      onSave={save}
      onDelete={() => exp && changes.remove(deleteEduExp(exp.id))}
    />
  );
}
