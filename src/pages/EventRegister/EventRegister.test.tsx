/*
 * Renders the registration form with the app's store and replaces only the HTTP adapter, so that
 * the request bodies can be checked. A test passes the fields and the target to `show`, fills the
 * form by typing or by emitting the event for a chosen PDF, and submits. It then reads `sent`, the
 * banner or the navigation mocks. The adapter reads `sent` and `status` at each request, so a test
 * can change the answer between two tries.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { events } from '../../platform/events';
import { storage } from '../../platform/storage';
import { DropDownHolder } from '../../shell/DropDownHolder';
import { http } from '../../shell/http';
import type { Navigation } from '../../shell/navigation';
import type { EventRegisterParams } from '../../shell/routeParams';
import { store } from '../../shell/store';
import type { FormField } from '../../store/records/form';
import { Uploader } from '../../ui/forms/Uploader';
import EventRegister from './';

const navigation = {
  navigate: jest.fn(),
  goBack: jest.fn(),
  isFocused: () => true,
  addListener: () => () => {},
};
const banner = { show: jest.fn() };
const plan = { filePath: 'blob:plan', fileName: '计划书.pdf', fileSize: 1 };

let sent: { form_data: unknown }[];
let status: number;

beforeEach(async () => {
  // Forgets recorded calls but keeps implementations, so each test that uploads sets its own
  // result for uploadPDF.
  jest.clearAllMocks();
  sent = [];
  status = 200;
  DropDownHolder.setDropDown(banner);
  await storage.set('user_token', 'T');
  http.defaults.adapter = async (config) => {
    // Recorded before the status is looked at, so refused requests count as well.
    sent.push(JSON.parse(config.data));
    const answer = { data: { data: {} }, status, statusText: '', headers: {}, config };
    // A custom adapter has to reject by itself, because axios checks the status inside its
    // built-in adapters.
    if (status >= 400) throw Object.assign(new Error('refused'), { response: answer, config });
    return answer;
  };
});

function show(form: FormField[], params: EventRegisterParams) {
  // `form` comes last and so replaces any form in the parameters.
  const route = { key: '1', name: 'EventRegister' as const, params: { ...params, form } };
  return render(
    <Provider store={store}>
      <EventRegister navigation={navigation as unknown as Navigation} route={route} />
    </Provider>,
  );
}

const submit = () => fireEvent.click(screen.getByRole('button', { name: '提交' }));

it('keeps the answers for another try when the service refuses them', async () => {
  show([{ title: '姓名', required: true }], { jdId: 4 });
  fireEvent.change(screen.getByRole('textbox'), { target: { value: '林知夏' } });
  status = 500;
  submit();
  await waitFor(() => expect(sent).toHaveLength(1));
  // Changed only after the first request was recorded. The adapter reads the status in the same
  // step as it records, so that request is still refused.
  status = 200;
  // The first try must have ended before the button is pressed again.
  await waitFor(() => expect(screen.getByRole('button', { name: '提交' }).ariaBusy).toBeFalsy());
  expect(navigation.goBack).not.toHaveBeenCalled();
  submit();
  await waitFor(() => expect(navigation.goBack).toHaveBeenCalledTimes(1));
  // Nothing was typed again, so the second body shows that the answer survived the refusal. The
  // target jdId 4 is sent as jd_id 4.
  expect(sent[1]).toEqual({ jd_id: 4, form_data: [{ title: '姓名', answer: '林知夏' }] });
  expect(banner.show).toHaveBeenLastCalledWith('success', '已经提交');
});

it('sends no answers if a file can’t be uploaded', async () => {
  // A failed upload resolves with an `error` text and doesn't reject.
  jest.spyOn(Uploader, 'uploadPDF').mockResolvedValue({ error: '文件太大了' });
  show([{ title: '计划书', file: true, required: true }], { type: 'moment' });
  act(() => events.emit('KinmoraDidChoosePlanPDF', plan));
  submit();
  await waitFor(() => expect(banner.show).toHaveBeenCalledWith('error', '文件太大了'));
  // Checked after the banner has appeared, when the outcome of the upload is known. An earlier
  // check would pass for any form.
  expect(sent).toEqual([]);
});

it('uploads the files for every kind of target', async () => {
  jest.spyOn(Uploader, 'uploadPDF').mockResolvedValue({ url: 'https://files/1' });
  show([{ title: '流水', file: true }], { ideaId: 5 });
  // No file button was pressed before, yet the form's single file field takes the PDF.
  act(() => events.emit('KinmoraDidChoosePlanPDF', plan));
  submit();
  await waitFor(() => expect(navigation.goBack).toHaveBeenCalled());
  // The answer is the address returned by the upload, not the chosen file's local path.
  expect(sent).toEqual([{ idea_id: 5, form_data: [{ title: '流水', answer: 'https://files/1' }] }]);
});

it('a PDF is added to the field that asked for it, and other listeners still get theirs after the form closes', () => {
  const listener = jest.fn();
  const end = events.on('KinmoraDidChoosePlanPDF', listener);
  const fields = ['计划书', '流水'].map((title) => ({ title, file: true }));
  const { unmount } = show(fields, { jdId: 4 });
  // With two file fields, this press decides which one receives the next PDF. Only a filled field
  // has a remove button.
  fireEvent.click(screen.getByRole('button', { name: '计划书' }));
  expect(navigation.navigate).toHaveBeenCalledWith('UploadExample');
  act(() => events.emit('KinmoraDidChoosePlanPDF', plan));
  expect(screen.getByRole('button', { name: '移除计划书' })).toBeTruthy();
  expect(screen.queryByRole('button', { name: '移除流水' })).toBeNull();
  unmount();
  events.emit('KinmoraDidChoosePlanPDF', plan);
  // One call came while the form was open and one after it closed, so closing the form must remove
  // its own listener and no other.
  expect(listener).toHaveBeenCalledTimes(2);
  end();
});

it('shows an error on sending if the parameters name no target', () => {
  // The field is optional, so its missing answer doesn't stop the submission before the target is
  // looked at.
  show([{ title: '姓名' }], {});
  submit();
  // Checked without waiting: the error has to appear during the press itself.
  expect(banner.show).toHaveBeenCalledWith('error', '暂时无法提交，请返回后重试');
  expect(screen.getByRole('button', { name: '提交' }).ariaBusy).toBeFalsy();
});
