/*
 * Asks the service for a warning whenever the contact changes and shows it as a bar that can be
 * tapped. Until an answer with a warning arrives, nothing is drawn.
 */
import { useEffect, useState } from 'react';
import { settings } from '../../settings';
import { NotificationHandler } from '../../shell/NotificationHandler';
import type { Navigation } from '../../shell/navigation';
import { send } from '../../shell/store';
import { fetchWarningText } from '../../store/actions/messageActions';
import type { ChatWarningBody } from '../../store/records/message';
import { bodyOf } from '../../store/request';
import { NoticeBar } from '../../ui/bars/NoticeBar';
import type { Talk } from './talk';

interface ChatWarningProps {
  talk: Talk;
  navigation: Navigation;
}

/** Shows the service's warning about the contact, if there is one. */
export function ChatWarning({ talk: { contactId, contactNumber }, navigation }: ChatWarningProps) {
  const [warning, setWarning] = useState<ChatWarningBody['warningObject']>();
  useEffect(() => {
    // No request is made for the chat with customer service.
    if (contactId === settings.customerService.chatId) return;
    // Belongs to one run of the effect. The cleanup sets it to false, so a late answer about the
    // previous contact can't replace the warning of the current one.
    let here = true;
    send(fetchWarningText(contactNumber)).then((answer) => {
      if (here) setWarning(bodyOf(answer)?.warningObject);
    });
    return () => {
      here = false;
    };
  }, [contactId, contactNumber]);

  if (!warning) return null;
  const { type, text, redirect } = warning;
  // Opens the warning's target the way a tapped notification does, with `Connection` as the
  // current route.
  const open = () =>
    NotificationHandler.handleNotification({
      redirect,
      navigator: navigation,
      currentRoute: 'Connection',
    });
  return <NoticeBar show type={type} title={text} storeKey="last_close_chat_info_bar" onPress={open} />;
}
