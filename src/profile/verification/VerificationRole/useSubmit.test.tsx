import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { http } from '../../../shell/http';
import type { Navigation, ParamsOf } from '../../../shell/navigation';
import { store } from '../../../shell/store';
import { Uploader } from '../../../ui/forms/Uploader';
import { useSubmit } from './useSubmit';

const replace = jest.fn();
const proved = { id: 7, start_year: 2020, end_year: 0, verification: { status: 'pending' } };

let asked: string[];
/**
 * beforeEach leaves this alone, so a pattern stays in force until a test assigns another value.
 */
let refused: RegExp | undefined;

beforeEach(() => {
  replace.mockClear();
  asked = [];
  jest.spyOn(Uploader, 'uploadImages').mockImplementation(async (photos) => {
    asked.push(`upload ${photos}`);
    return { urls: photos.map((photo) => `https://${photo}`) };
  });
  http.defaults.adapter = async (config) => {
    // Noted before the refusal below, so failed requests appear in the list too.
    asked.push(`${config.method} ${config.url}`);
    if (refused?.test(config.url ?? '')) throw new Error('Network Error');
    return { data: { data: proved }, status: 200, statusText: '', headers: {}, config };
  };
});

/**
 * The hook is rendered once per submitter, so repeated calls of the returned function share its
 * ref. The test that submits the card twice depends on this.
 */
function submitter(params: ParamsOf<'VerificationRole'>) {
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  const { result } = renderHook(() => useSubmit({ replace } as unknown as Navigation, params), { wrapper });
  return (...photos: string[]) => act(async () => void (await result.current(photos)));
}

it('sends the documents once, even if the list can’t be loaded afterwards', async () => {
  refused = /professional_experiences/;
  await submitter({ mode: 'role', currentRole: proved as never })('badge');
  expect(asked).toEqual(['upload badge', 'post /verifications', 'get /professional_experiences']);
  expect(replace).toHaveBeenCalledWith('VerificationStatus', { mode: 'role', currentRole: proved });
});

it('if the identity card was accepted but its state is missing, only that is requested again', async () => {
  refused = /verification_status/;
  const submit = submitter({ mode: 'name', cert_name: '苏禾', cert_no: '1' });
  await submit('card');
  expect(replace).not.toHaveBeenCalled();
  refused = undefined;
  await submit('card');
  // The second attempt with the same photo adds only the last entry: neither the upload nor the
  // post is repeated.
  expect(asked).toEqual([
    'upload card',
    'post /user_id_verifications',
    'get /users/verification_status',
    'get /users/verification_status',
  ]);
  expect(replace).toHaveBeenCalledWith('VerificationStatus', { mode: 'name' });
});
