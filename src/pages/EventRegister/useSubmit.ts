/*
 * Takes a filled-in form through checking, uploading and sending, and then either finishes or
 * leads to payment. The steps run in that order, because the request needs the web addresses that
 * the uploads return. A failed check or upload ends the attempt with a message before anything is
 * sent to the target.
 */
import { useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import { useOnClose } from '../../shell/useOnce';
import type { FormField } from '../../store/records/form';
import { useBusy } from '../../ui/forms/useBusy';
import { type Answers, checkForm, type SoundForm } from './answers';
import type { Target } from './target';
import { uploadMedia } from './uploadMedia';

/** Checks a form, uploads its files and sends the answers. */
export function useSubmit(target: Target | undefined, navigation: Navigation) {
  const send = useSend();
  const [loading, run] = useBusy();
  // Undefined while no upload is reporting, and reset after every attempt, failed or not.
  const [progress, setProgress] = useState<number>();
  /** Set while the answers may have arrived although the request has failed. */
  const doubtful = useRef<Target>(undefined);
  useOnClose(() => {
    const { reload } = doubtful.current ?? {};
    if (reload) send(reload());
  });

  /** Returns whether the answers were accepted. */
  async function deliver(target: Target, form: SoundForm) {
    const { request, keep } = target;
    const media = await uploadMedia(form.media, setProgress);
    if (media.error !== undefined) {
      DropDownHolder.showError('', media.error);
      return false;
    }
    const answers = [...form.answers, ...media.answers];
    const result = await send(request(answers));
    // A later success clears the doubt. A failed upload returns earlier and leaves the doubt of a
    // previous attempt in place.
    doubtful.current = result.error ? target : undefined;
    if (keep) send(keep(answers));
    return !result.error;
  }

  function submit(form: readonly FormField[], given: Answers) {
    Keyboard.dismiss();
    const checked = checkForm(form, given);
    if (checked.problem !== undefined) return DropDownHolder.showError('', checked.problem);
    if (!target) return DropDownHolder.showError('', '暂时无法提交，请返回后重试');
    run(async () => {
      const delivered = await deliver(target, checked).finally(() => setProgress(undefined));
      if (!delivered) return;
      // Runs at once if registering is free, but only through onPaid if there is a product, so an
      // unpaid event isn't marked as joined.
      const join = () => void (target.joined && send(target.joined()));
      if (target.product) {
        // A member who has left the form doesn't want to pay any more.
        if (!navigation.isFocused()) return;
        return navigation.navigate('BusTicket', {
          product_name: target.product,
          eventPage: true,
          onPaid: join,
        });
      }
      join();
      DropDownHolder.showSuccess('', target.done);
      // If the member has already moved to another page, going back would close that page instead.
      if (navigation.isFocused()) navigation.goBack();
    });
  }

  return { loading, progress, submit };
}
