/*
 * Checks the order of precedence: consent, then an upgrade, then the wishes that come with the
 * list, and nothing while an answer they depend on is missing.
 */
import { noticeOf } from './notice';

/**
 * All three hold at once, so a row shows which one wins.
 */
const wishes = { serviceAccount: true, profile: '介绍还空着', job: true };
/**
 * Nothing here stands in the way of a wish. The rows spread this state and override what they
 * test.
 */
const ready = { agreed: true, done: false, loaded: true, upgrade: { need_upgrade: false } };

test.each([
  ['nothing before the device has answered', { ...ready, agreed: undefined }, undefined],
  [
    'the agreement before an upgrade',
    { ...ready, agreed: false, upgrade: { need_upgrade: true } },
    'privacy',
  ],
  ['the agreement also after another notice', { ...ready, agreed: false, done: true }, 'privacy'],
  [
    'an upgrade before the list is there',
    { ...ready, loaded: false, upgrade: { need_upgrade: true } },
    'upgrade',
  ],
  ['nothing more after one notice', { ...ready, ...wishes, done: true }, undefined],
  ['nothing while the upgrade is unknown', { ...ready, ...wishes, upgrade: undefined }, undefined],
  ['one of several wishes', { ...ready, ...wishes }, 'serviceAccount'],
  ['the profile before the need', { ...ready, ...wishes, serviceAccount: false }, 'profile'],
  ['the need', { ...ready, job: true }, 'job'],
  ['nothing when all is well', ready, undefined],
])('%s', (_, known, notice) => expect(noticeOf(known)).toBe(notice));
