/*
 * Ties a WeChat binding to the life of a screen, with one binding at a time. `bind` starts it and
 * keeps its stop function in a ref; the callbacks end the busy state and either hand on the
 * server's answer or set the text of the help. Losing focus or unmounting stops it.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { member } from '../shell/member';
import type { Navigation } from '../shell/navigation';
import { useSend } from '../shell/store';
import { bindWechat } from '../store/actions/loginActions';
import { fetchWechatBindingConfig } from '../store/actions/profileActions';
import type { NextStep, WechatBindingConfig } from '../store/records/signIn';
import { bodyOf } from '../store/request';
import { WechatAuth } from './WechatAuth';
import { prepareWechatBindingSession, startWechatBinding } from './wechatBinding';

/** Links the member's WeChat account from a screen, which passes `help` to a `WechatBindingHelpModal`. */
export function useWechatBinding(navigation: Navigation, onSuccess: (answer: NextStep | undefined) => void) {
  const send = useSend();
  const [binding, setBinding] = useState(false);
  const [trouble, setTrouble] = useState('');
  const config = useRef<Partial<WechatBindingConfig>>({});
  const stop = useRef(() => {});

  function cancel() {
    stop.current();
    // A stopped binding calls no callback, so the state is reset here. Otherwise `binding` would
    // stay true and the next `bind` would return at once.
    setBinding(false);
    setTrouble('');
  }
  const leave = useEffectEvent(cancel);
  useEffect(() => navigation.addListener('blur', () => leave()), [navigation]);
  useEffect(() => () => stop.current(), []);

  function bind() {
    if (binding) return;
    cancel();
    setBinding(true);
    let token: string | undefined;
    stop.current = startWechatBinding({
      // Before the token is known there is no account to compare with. Later a sign-out or a new
      // token ends the binding through `onCancel`.
      isAccountCurrent: () => token === undefined || member.token === token,
      async loadConfig() {
        token = await prepareWechatBindingSession();
        const body = bodyOf(await send(fetchWechatBindingConfig()));
        if (!body) throw new Error('配置加载失败');
        return body.data?.wechat_binding_config;
      },
      onConfig: (loaded) => {
        config.current = loaded;
      },
      authorize: WechatAuth.authorizeBinding,
      bind: (request, { bind_api }) => send(bindWechat(request, bind_api)),
      onCancel: () => setBinding(false),
      onFailure(text) {
        setBinding(false);
        setTrouble([text, config.current.message].filter(Boolean).join('\n'));
      },
      onSuccess(result) {
        setBinding(false);
        onSuccess(bodyOf(result)?.data);
      },
    });
  }

  // Setting the config ref doesn't render the screen. `setTrouble` does, and it comes after
  // `onConfig`, so the address appears together with the message.
  const help = {
    message: trouble,
    qrUrl: config.current.enterprise_wechat_qr_url,
    onClose: () => setTrouble(''),
  };
  return { binding, bind, cancel, help };
}
