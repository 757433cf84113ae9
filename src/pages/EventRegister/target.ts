import type { EventRegisterParams, Id } from '../../shell/routeParams';
import * as eventActions from '../../store/actions/eventActions';
import * as homeActions from '../../store/actions/homeActions';
import * as ideaActions from '../../store/actions/ideaActions';
import * as momentActions from '../../store/actions/momentActions';
import * as profileActions from '../../store/actions/profileActions';
import * as recruitActions from '../../store/actions/recruitActions';
import type { ImageEventRecord } from '../../store/records/event';
import type { FormAnswer } from '../../store/records/form';
import type { PlainAction, RequestAction } from '../../store/request';

/** Where to send the answers of a form, and what follows. */
export interface Target {
  request: (answers: FormAnswer[]) => RequestAction;
  done: string;
  /** Saves the answers on this device, even if the request has failed. */
  keep?: (answers: FormAnswer[]) => PlainAction;
  /** Marks the event as joined. */
  joined?: () => PlainAction;
  /** The product to be paid for before the member has joined. */
  product?: string;
  /** Loads the page behind the form again. Sent if the form closes and nobody knows whether the answers arrived. */
  reload?: () => RequestAction<object>;
}

/** Returns the target, or nothing if the parameters name none. `event` is the open picture event. */
export function targetOf(
  params: EventRegisterParams,
  event: ImageEventRecord | undefined,
): Target | undefined {
  const { groupId, sourceId } = params;
  if (params.form && !sourceId) return targetOfForm(params);
  if (groupId) {
    return {
      request: (answers) => eventActions.applyGroupHost(groupId, answers),
      done: '申请已经提交',
      reload: () => eventActions.fetchGroupDetail(groupId),
    };
  }
  if (sourceId) {
    return {
      ...signUp(sourceId, params.rsvp_url),
      keep: (answers) => homeActions.addSoureAnswers(sourceId, answers),
      joined: () => homeActions.updateSourceStatus(sourceId),
    };
  }
  if (!event) return undefined;
  return {
    ...signUp(event.id, event.rsvp_url),
    keep: (answers) => eventActions.addEventAnswers(event.id, answers),
    joined: () => eventActions.changeEventStatus(event.id),
    reload: () => eventActions.fetchImageEventDetail(event.id),
  };
}

const signUp = (eventId: Id, payAt: string | undefined): Target => ({
  request: (answers) => eventActions.uploadEventForm(eventId, answers),
  done: '报名成功',
  product: payAt ? `event_${eventId}` : undefined,
});

function targetOfForm(params: EventRegisterParams): Target | undefined {
  const { ideaId, fundersGroupId, recruitId, jdId, type } = params;
  if (ideaId) {
    return {
      request: (answers) => ideaActions.fundersGroupCreate(ideaId, answers),
      done: '申请已提交',
      reload: () => ideaActions.fetchIdeaDetail(ideaId),
    };
  }
  if (fundersGroupId) {
    return {
      request: (answers) => ideaActions.fundersGroupJoin(fundersGroupId, answers),
      done: '申请已提交',
    };
  }
  if (recruitId) {
    return {
      request: (answers) => recruitActions.recruitUploadApply(recruitId, answers),
      done: '申请已经提交',
      reload: () => recruitActions.fetchRecruitDetail(recruitId),
    };
  }
  if (jdId) {
    return {
      request: (answers) => profileActions.registerUIJoinHireNeed({ jd_id: jdId, form_data: answers }),
      done: '已经提交',
    };
  }
  if (type === 'moment') {
    return {
      request: (answers) => momentActions.postMoment({ form_data: answers }),
      done: '提交成功',
    };
  }
  if (!type) return undefined;
  const { asset_id, asset_type, trade_type, service_type } = params;
  return {
    request: (answers) =>
      profileActions.businessAssetUpload({
        jd_id: asset_id,
        asset_type,
        trade_type,
        service_type,
        form_data: answers,
      }),
    done: '提交成功',
  };
}
