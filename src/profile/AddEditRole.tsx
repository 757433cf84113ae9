import { alert, confirm } from '../platform/dialogs';
import { validateCompany, validateJob } from '../shell/commonUtils';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { createWorkExp, deleteWorkExp, editWorkExp } from '../store/actions/profileActions';
import type { RequestAction } from '../store/request';
import { useBusy } from '../ui/forms/useBusy';
import { type Experience, ExperienceEditor } from './ExperienceEditor';

/** Adds, changes or deletes an entry about the member's work. */
export default function AddEditRole({ navigation, route }: ScreenProps<'AddEditRole'>) {
  const { exp } = route.params;
  const send = useSend();
  const [saving, runSaving] = useBusy();
  const [deleting, runRemoval] = useBusy();

  async function closeAfter(request: RequestAction<object>) {
    const { error } = await send(request);
    if (!error) navigation.goBack();
  }

  function save({ place, subject, about, start_year, end_year }: Experience) {
    const body = { company: place, title: subject, start_year, end_year, responsibility: about };
    if (!exp) return runSaving(() => closeAfter(createWorkExp(body)));
    const change = () => void runSaving(() => closeAfter(editWorkExp(body, exp.id)));
    if (!exp.verified) return change();
    confirm('编辑已认证的身份之前的认证将会被取消，是否确认要保存修改？', '修改', change);
  }

  function remove() {
    if (!exp) return;
    if (exp.can_delete !== false) {
      const removeNow = () => void runRemoval(() => closeAfter(deleteWorkExp(exp.id)));
      return confirm('确认要删除？', '删除', removeNow, { destructive: true });
    }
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
      saving={saving}
      deleting={deleting}
      onSave={save}
      onDelete={remove}
    />
  );
}
