import { useRef, useState } from 'react';
import { Keyboard, type View } from 'react-native';
import { DropDownHolder } from '../shell/DropDownHolder';
import { useSend } from '../shell/store';
import { fetchLoginCode } from '../store/actions/loginActions';
import { useBusy } from '../ui/forms/useBusy';
import { useCountdown } from '../ui/useCountdown';

const WAIT = 60_000;

/** Sends a code to the phone. The next code can be requested after a minute. */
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

  /**
   * `secondsLeft` is undefined before the first code and 0 after the wait. `countdown` is the view that shows
   * it.
   */
  return { secondsLeft: next && left, countdown, askForCode };
}
