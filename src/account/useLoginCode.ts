import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { DropDownHolder } from '../shell/DropDownHolder';
import { useSend } from '../shell/store';
import { fetchLoginCode } from '../store/actions/loginActions';
import { useBusy } from '../ui/forms/useBusy';

const SECONDS = 60;

/** Has a code sent to the phone; then the next one has to wait. */
export function useLoginCode(phone: string) {
  const send = useSend();
  const [, run] = useBusy();
  /** None before the first wait, 0 after it. */
  const [secondsLeft, setSecondsLeft] = useState<number>();
  const [end, setEnd] = useState(0);

  useEffect(() => {
    if (!end) return;
    // Counted from the clock, since timers rest while the phone sleeps.
    const timer = setInterval(() => {
      const left = Math.max(0, Math.round((end - Date.now()) / 1000));
      setSecondsLeft(left);
      if (left === 0) setEnd(0);
    }, 1000);
    return () => clearInterval(timer);
  }, [end]);

  function askForCode() {
    Keyboard.dismiss();
    if (!phone) return DropDownHolder.showError('', '请先输入手机号码');
    run(async () => {
      const { error } = await send(fetchLoginCode({ phone }));
      if (error) return;
      setSecondsLeft(SECONDS);
      setEnd(Date.now() + SECONDS * 1000);
    });
  }

  return { secondsLeft, askForCode };
}
