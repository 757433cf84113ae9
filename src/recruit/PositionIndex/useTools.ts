import { useEffect, useEffectEvent, useState } from 'react';
import recruit from '../../image/chance_recruit.png';
import service from '../../image/chance_service.png';
import top from '../../image/chance_top.png';
import trade from '../../image/chance_trade.png';
import { alert } from '../../platform/dialogs';
import { useAppSelector, useSend } from '../../shell/store';
import { recruitMyJD, topMyJD } from '../../store/actions/homeActions';
import type { JobDescriptionRecord } from '../../store/records/need';
import type { useOpportunities } from './useOpportunities';

export type Family = 'jd' | 'trade' | 'service';

/** The open dialog: it chooses the need to put on top, or the needs to recruit for. */
type Choice = 'top' | 'recruit';

export const wantsRecruiting = ({ pending_recruiting, recruiting }: JobDescriptionRecord) =>
  pending_recruiting ?? recruiting ?? false;

/** The tools for the member's own opportunities. Without VIP, a tool explains what it would do. */
export function useTools(
  { my, refreshAll }: Pick<ReturnType<typeof useOpportunities>, 'my' | 'refreshAll'>,
  publish: (family: Family) => void,
) {
  const send = useSend();
  const vip = useAppSelector(({ Profile }) => Profile.profile?.user?.is_vip);
  const [choice, setChoice] = useState<Choice>();
  /** What the pressed tool needs VIP for. Shown in a dialog while it is set. */
  const [vipReason, setVipReason] = useState<string>();

  function choose(next: Choice) {
    if (!my.meta) my.loadMore();
    setChoice(next);
  }
  /** Whether the member has a need to choose. Undefined until the member's own needs are loaded. */
  const possible = my.meta && my.data.some(({ approved }) => approved);
  const failed = !my.meta && !my.loading && !my.refreshing && !!my.error;
  const giveUp = useEffectEvent(() => {
    if (!choice || !(failed || possible === false)) return;
    setChoice(undefined);
    if (failed) return;
    alert(null, `您当前还没有可${choice === 'top' ? '置顶' : '招募'}的机会`, [
      { text: '取消', style: 'cancel' },
      { text: '现在创建', onPress: () => publish('jd') },
    ]);
  });
  useEffect(() => giveUp(), [choice, possible, failed]);

  const tool = (title: string, icon: number, reason: string, use: () => void) => ({
    title,
    icon,
    vip: true,
    onPress: vip ? use : () => setVipReason(reason),
  });

  return {
    tools: [
      tool('限时置顶', top, '升级VIP后可置顶你发布的机会，单次置顶将停留30分钟。到期后可再次置顶', () =>
        choose('top'),
      ),
      tool('开通热招', recruit, '升级VIP后可为你发布的机会开通招募，其他会员可以报名感兴趣', () =>
        choose('recruit'),
      ),
      tool('发布收购', trade, '升级VIP后可发布项目转让或收购信息', () => publish('trade')),
      tool('发布服务', service, '升级VIP后可发布创业服务', () => publish('service')),
    ],
    vipReason,
    closeVip: () => setVipReason(undefined),
    choice: possible ? choice : undefined,
    closeChoice: () => setChoice(undefined),

    /** Only one need can be on top, so this one replaces the one before. */
    top: (need: JobDescriptionRecord, on: boolean) =>
      my.update((needs) =>
        needs.map((each) =>
          each.id === need.id ? { ...each, topped: on } : on ? { ...each, topped: false } : each,
        ),
      ),
    recruit: (need: JobDescriptionRecord, on: boolean) =>
      my.update((needs) =>
        needs.map((each) => (each.id === need.id ? { ...each, pending_recruiting: on } : each)),
      ),

    async submitTop() {
      setChoice(undefined);
      const topped = my.data.findLast((need) => need.topped);
      if (topped) await send(topMyJD(topped.id));
      refreshAll();
    },
    async submitRecruiting() {
      setChoice(undefined);
      const idsOf = (open: boolean) => {
        const ids = my.data.filter((need) => wantsRecruiting(need) === open).map(({ id }) => id);
        return ids.length ? ids : undefined;
      };
      await send(recruitMyJD({ jids: idsOf(true), ujids: idsOf(false) }));
      refreshAll();
    },
  };
}
