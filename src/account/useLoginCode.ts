import { useRef, useState } from 'react';
import { Keyboard, type View } from 'react-native';
import { DropDownHolder } from '../shell/DropDownHolder';
import { useSend } from '../shell/store';
import { fetchLoginCode } from '../store/actions/loginActions';
import { useBusy } from '../ui/forms/useBusy';
import { useCountdown } from '../ui/useCountdown';

const WAIT = 60_000;

/** Has a code sent to the phone; then the next one has to wait. */
export function useLoginCode(phone: string) {
  const send = useSend();
  const [, run] = useBusy();
  const [next, setNext] = useState<number>();
  const countdown = useRef<View>(null);
  const left = useCountdown(next ?? 0, countdown);

  function askForCode() {
    Keyboard.dismiss();
    if (!phone) return DropDownHolder.showError('', '请先输入手机号码');
    run(async () => {
      const { error } = await send(fetchLoginCode({ phone }));
      if (!error) setNext(Date.now() + WAIT);
    });
  }

  /** No seconds before the first wait, 0 after it. `countdown` is the view that shows them. */
  return { secondsLeft: next && left, countdown, askForCode };
}
