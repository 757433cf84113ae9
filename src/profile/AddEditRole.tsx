/*
 * Connects the shared experience form to the requests for work entries, creating one if the route
 * has no `exp` and editing that entry otherwise. Two checks can stand between the form and a
 * request. A change to a verified entry has to be confirmed first, and an entry that can't be
 * deleted shows a message instead.
 */
import { alert, confirm } from '../platform/dialogs';
import { validateCompany, validateJob } from '../shell/commonUtils';
import type { ScreenProps } from '../shell/navigation';
import { createWorkExp, deleteWorkExp, editWorkExp } from '../store/actions/profileActions';
import { type Experience, ExperienceEditor } from './ExperienceEditor';
import { useExperienceChanges } from './useExperienceChanges';

/** Adds, changes or deletes an entry about the member's work. */
export default function AddEditRole({ navigation, route }: ScreenProps<'AddEditRole'>) {
  const { exp } = route.params;
  const changes = useExperienceChanges(navigation);

  function save({ place, subject, about, start_year, end_year }: Experience) {
    const body = { company: place, title: subject, start_year, end_year, responsibility: about };
    if (!exp) return changes.save(createWorkExp(body));
    // A function, so that the edit is handed to `changes.save` only when this is called: at once
    // for an unverified entry, otherwise from the dialog, which warns that the verification will
    // be cancelled.
    const change = () => changes.save(editWorkExp(body, exp.id));
    if (!exp.verified) return change();
    confirm('编辑已认证的身份之前的认证将会被取消，是否确认要保存修改？', '修改', change);
  }

  function remove() {
    if (!exp) return;
    // Only an explicit false blocks the deletion. An entry without `can_delete` is deleted as
    // usual.
    if (exp.can_delete !== false) return changes.remove(deleteWorkExp(exp.id));
    alert(null, exp.alert_before_delete, [{ text: '取消', style: 'cancel' }, { text: '知道了' }]);
  }

  return (
    <ExperienceEditor
      navigation={navigation}
      exp={exp}
      first={{ place: exp?.company ?? '', subject: exp?.title ?? '', about: exp?.responsibility ?? '' }}
      place={{
        title: '公司',
        placeholder: '2~30字符不能包含特殊符号',
        warning: exp?.company_instruction,
        isValid: validateCompany,
        mistake: '公司2~30字符不能包含特殊符号',
      }}
      subject={{
        title: '职位',
        placeholder: '2~30字符不能包含特殊字符',
        warning: exp?.title_instruction,
        isValid: validateJob,
        mistake: '职位2~30字符不能包含特殊字符',
      }}
      about={{
        title: '工作描述',
        placeholder: '请详细描述您的工作内容或负责方向，让合伙人对您的能力有更深的了解哦',
        warning: exp?.responsibility_instruction,
      }}
      saving={changes.saving}
      deleting={changes.deleting}
      onSave={save}
      onDelete={remove}
    />
  );
}
