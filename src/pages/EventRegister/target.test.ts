/*
 * Checks which request targetOf chooses for given route parameters. Nothing is sent: the tests
 * build the action and read method, address and body from its payload. The remaining tests cover
 * parameters without a target and the product to be paid for.
 */
import type { EventRegisterParams } from '../../shell/routeParams';
import type { ImageEventRecord } from '../../store/records/event';
import type { FormAnswer } from '../../store/records/form';
import { targetOf } from './target';

const form = [{ title: '问题' }];
const answers: FormAnswer[] = [{ title: '问题', answer: '回答' }];
/**
 * Id 30 differs from the ids in the table, so a request to /events/30 can only come from the open
 * event.
 */
const event = { id: 30, rsvp_url: undefined } as ImageEventRecord;

// Rows with two keys fix the order of precedence: ideaId beats fundersGroupId, fundersGroupId
// beats jdId, jdId beats type, and sourceId beats jdId even though a form is given.
it.each<[string, EventRegisterParams, string, object]>([
  ['a new investor group', { form, ideaId: 1, fundersGroupId: 2 }, 'POST /funders_groups/', { idea_id: 1 }],
  ['an investor group', { form, fundersGroupId: 2, jdId: 4 }, 'PUT /funders_groups/2/join', {}],
  ['a listing', { form, recruitId: 3 }, 'PUT /projects/3/apply', {}],
  ['a need', { form, jdId: 4, type: 'moment' }, 'POST /users/enquire_jd', { jd_id: 4 }],
  [
    'a business asset',
    { form, type: 'service', asset_id: 5, service_type: 'x' },
    'POST /users/upload_business_asset',
    { jd_id: 5, service_type: 'x' },
  ],
  ['a moment', { form, type: 'moment' }, 'POST /moments', {}],
  ['a club host', { groupId: 7 }, 'POST /clubs/7/apply_host', {}],
  ['a member group', { form, sourceId: 8, jdId: 4 }, 'PUT /events/8/register', {}],
  ['the open event', {}, 'PUT /events/30/register', {}],
])('sends the answers to %s', (_, params, request, body) => {
  const { method, url, data } = targetOf(params, event)!.request(answers).payload.request;
  expect(`${method} ${url}`).toBe(request);
  expect(data).toMatchObject({ ...body, form_data: answers });
});

// A form in the parameters without a sourceId rules out the open event, so the first case finds
// nothing although an event is passed.
it('has no target for a form without any key, nor without an event', () => {
  expect(targetOf({ form }, event)).toBeUndefined();
  expect(targetOf({}, undefined)).toBeUndefined();
});

// The payment address only switches the product on. Its name comes from the event's id, and
// sourceId 8 wins over the open event 30.
it('asks for a payment if registering costs money', () => {
  expect(targetOf({ form, sourceId: 8, rsvp_url: 'https://pay' }, event)?.product).toBe('event_8');
  expect(targetOf({}, { ...event, rsvp_url: 'https://pay' })?.product).toBe('event_30');
  expect(targetOf({}, event)?.product).toBeUndefined();
});
