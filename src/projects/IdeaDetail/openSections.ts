import { alert } from '../../platform/dialogs';
import { NotificationHandler } from '../../shell/NotificationHandler';
import type { Navigation } from '../../shell/navigation';
import { send } from '../../shell/store';
import { withPrivateToken } from '../../shell/withPrivateToken';
import { fetchIdeaDetail } from '../../store/actions/ideaActions';
import type { BusinessPlan, FundersGroupRecord, IdeaRecord } from '../../store/records/idea';

/** Opens the business plan, or says what the reader needs for it. */
export async function openPlan({ alert: gate, url }: BusinessPlan, navigation: Navigation): Promise<void> {
  if (!gate) return navigation.navigate('PDFViewer', { uri: await withPrivateToken(url) });
  alert(gate.title, gate.description, [
    ...(gate.buttons ?? []).map(({ title, redirect }) => ({
      text: title,
      onPress: () =>
        NotificationHandler.handleNotification({ redirect, navigator: navigation, currentRoute: 'Idea' }),
    })),
    { text: '取消', style: 'cancel' },
  ]);
}

/**
 * Follows the button of the investor group, which creates the group, pays for it, joins it or lists its
 * applicants.
 */
export function openFundersGroup(group: FundersGroupRecord, ideaId: number, navigation: Navigation): void {
  const { id, button, form, form_data, instruction } = group;
  const questions = { form, form_data, instruction };
  if (button.action === 'create') navigation.navigate('EventRegister', { ...questions, ideaId });
  if (button.action === 'join') navigation.navigate('EventRegister', { ...questions, fundersGroupId: id });
  if (button.action === 'list') openApplicants(id, navigation);
  if (button.action === 'pay')
    navigation.navigate('BusTicket', {
      product_name: `funders_group_${id}`,
      quantity: 1,
      // Loads the project again, because a paid group offers another button.
      onPaid: () => void send(fetchIdeaDetail(ideaId)),
    });
}

export const openApplicants = (groupId: number, navigation: Navigation): void =>
  navigation.navigate('FunderList', { groupId, adaptor: { title: '报名列表' } });

/** Opens the investors' notes about a project. Before its review there are none. */
export function openFundingMoments({ id, status }: IdeaRecord, navigation: Navigation): void {
  if (status === 'accepted') navigation.push('MomentList', { momentable: { type: 'Idea', id } });
  else alert('通过审核后可以发动态');
}
