/*
 * Lets the member join an event as a partner or with a project, and leave it again. Joining first
 * passes the checks and the question in `ask`; a project is then chosen on another screen, which
 * calls back with its id. The requests run inside `once`, and the fields that they return are
 * merged into the shown event, so lists and totals follow without a new fetch.
 */
import { alert, confirm } from '../../platform/dialogs';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation } from '../../shell/navigation';
import type { Id } from '../../shell/routeParams';
import { useSend } from '../../shell/store';
import { quitEventRegistion, registerEventIdea, registerEventUser } from '../../store/actions/eventActions';
import type { EventRecord } from '../../store/records/event';
import { bodyOf } from '../../store/request';
import { useBusy } from '../../ui/forms/useBusy';

export type ChangeEvent = (changeOf: (event: EventRecord) => Partial<EventRecord>) => void;

/**
 * Merged into the event after either kind of registration. The quit action replaces all former
 * actions, and `can_rsvp: false` makes `refusal` turn down another attempt.
 */
const JOINED: Partial<EventRecord> = {
  actions: [{ type: 'quit', title: '取消报名' }],
  can_rsvp: false,
  // It told the member how to register.
  description_instruction: undefined,
};

/** Registers the member or one of their projects for an event, and cancels the registration. */
export function useRegistration(event: EventRecord | undefined, change: ChangeEvent, navigation: Navigation) {
  const send = useSend();
  const [busy, run] = useBusy();

  // Runs the work under the busy flag that `refusal` and `quit` read. Without an event nothing is
  // sent, and work that returns undefined leaves the record unchanged.
  const once = (work: (id: number) => Promise<Partial<EventRecord> | undefined>) =>
    run(async () => {
      const changed = event && (await work(event.id));
      if (changed) change(() => changed);
    });

  /** Returns why the member can't register now, or nothing if they can. */
  function refusal(): string | undefined {
    // A finished event is refused whatever `can_rsvp` says. While a request is running the next
    // check fails too, so a second tap gets an alert instead of the question.
    if (event?.status === 'finished') return '当前活动已经结束，请选择其他活动';
    if (event?.can_rsvp && !busy) return undefined;
    return event?.own_event ? '您是这场活动的组织者，不需要报名哦' : '您已报名过此活动了哦';
  }
  const ask = (question: string | undefined, cancel: string, go: string, onGo: () => void) => {
    const reason = refusal();
    if (reason) alert('', reason, [{ text: '知道了' }]);
    else
      alert('', question, [
        { text: cancel, style: 'cancel' },
        { text: go, onPress: onGo },
      ]);
  };
  const welcome = () => DropDownHolder.showSuccess('', '活动报名成功！请按时参加活动哦！');

  const registerSelf = () =>
    once(async (id) => {
      const partner = bodyOf(await send(registerEventUser(id)))?.data;
      if (!partner) return;
      welcome();
      const { registered_users: users = [], registered_users_total: total = 0 } = event ?? {};
      // With 4 users and a total of 12, the list grows to 5 and the total to 13. Absent fields
      // count as an empty list and 0.
      return { ...JOINED, registered_users: [...users, partner], registered_users_total: total + 1 };
    });
  const registerProject = (ideaId?: Id) =>
    once(async (id) => {
      // The page on which a project is chosen may also call back without one.
      const project = ideaId && bodyOf(await send(registerEventIdea(id, ideaId)))?.data;
      // Reached without a project both when no id was given and when the answer has no data;
      // neither case reports success.
      if (!project) return;
      welcome();
      const { registered_ideas: ideas = [], registered_ideas_total: total = 0 } = event ?? {};
      return { ...JOINED, registered_ideas: [...ideas, project], registered_ideas_total: total + 1 };
    });
  const quitNow = () =>
    once(async (id) => {
      const left = bodyOf(await send(quitEventRegistion(id)))?.data;
      if (!left) return;
      DropDownHolder.showSuccess('', '您已取消报名此活动');
      const { registered_users: users = [], registered_ideas: ideas = [] } = event ?? {};
      // The default of 1 turns an absent total into 0, and the lower bound keeps a total of 0 from
      // becoming -1.
      const fewer = (total = 1) => Math.max(0, total - 1);
      // A `user_id` in the answer means that a partner left; otherwise the project with its
      // `idea_id` is removed. The other list and its total keep their values.
      return {
        actions: [],
        can_rsvp: true,
        ...(left.user_id
          ? {
              registered_users: users.filter(({ user_id }) => user_id !== left.user_id),
              registered_users_total: fewer(event?.registered_users_total),
            }
          : {
              registered_ideas: ideas.filter(({ idea_id }) => idea_id !== left.idea_id),
              registered_ideas_total: fewer(event?.registered_ideas_total),
            }),
      };
    });

  return {
    register: {
      partner: () => ask(event?.rsvp_alert?.seeking, '知道了', '确定报名', () => void registerSelf()),
      project: () =>
        ask(event?.rsvp_alert?.hiring, '取消', '报名活动', () =>
          navigation.navigate('MyIdea', {
            showEdit: false,
            showAlert: true,
            callBack: (id) => void registerProject(id),
          }),
        ),
    },
    quit() {
      // While a registration or cancellation is running, not even the question appears.
      if (!busy) confirm('确定要取消报名此活动', '确定', () => void quitNow());
    },
  };
}
