import type { Navigation } from '../../shell/navigation';
import { send } from '../../shell/store';
import { deleteNeed } from '../../store/actions/profileActions';
import type { JobDescriptionRecord } from '../../store/records/need';

/** Opens one of the member's own needs in the form with which it was published, to change or delete it. */
export function editNeed(navigation: Navigation, need: JobDescriptionRecord, callBack?: () => void): void {
  navigation.navigate('EventRegister', {
    type: 'asset',
    asset_id: need.id,
    asset_type: need.asset_type,
    form: need.edit_form,
    form_data: need.edit_form_data,
    instruction: '改好后提交，大家看到的就是新的内容。',
    async onDelete(close) {
      if (!(await send(deleteNeed(need.id))).error) close();
    },
    callBack,
  });
}
