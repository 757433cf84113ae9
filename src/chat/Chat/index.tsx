/*
 * Puts the chat screen together: hooks load the history, send messages, handle pictures and open
 * one panel at a time, and the JSX connects them to the input bar, the panels and the message
 * list. Actions for the bubbles are built once and reach the current handlers through a ref.
 * Opening and closing the screen also updates the read state of the conversation.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import { KMEMModule } from '../../platform/KMEMModule';
import { WebSocketManagerModule } from '../../platform/WebSocketManagerModule';
import { type ScreenProps, useHeader } from '../../shell/navigation';
import { send } from '../../shell/store';
import * as messageActions from '../../store/actions/messageActions';
import { palette, themeConstants } from '../../theme';
import { PageError } from '../../ui/PageError';
import { AttachmentPreview } from '../../ui/pictures/AttachmentPreview';
import { Spinner } from '../../ui/Spinner';
import { useRoutines } from '../quickReplies';
import { bubbleActions } from './bubbleActions';
import { ChatEmojiSelector } from './ChatEmojiSelector';
import { ChatInputBar } from './ChatInputBar';
import type { ChatActions } from './ChatMessageItem';
import { ChatMoreSelector } from './ChatMoreSelector';
import { ChatRoutineSelector } from './ChatRoutineSelector';
import { ChatWarning } from './ChatWarning';
import { MessageList, type MessageListHandle } from './MessageList';
import { type ChatParams, useTalk } from './talk';
import { useHistory } from './useHistory';
import { usePanels } from './usePanels';
import { usePictures } from './usePictures';
import { useSending } from './useSending';

/** The chat between the member and one contact. */
export default function Chat({ navigation, route }: ScreenProps<'Chat'>) {
  const talk = useTalk(route.params);
  // `failed` has two meanings here. Before the first messages have loaded it shows the error page
  // with `retry`; afterwards it goes to the list, which offers to load older messages again.
  const { messages, loaded, noMore, failed, loadOlder, retry } = useHistory(talk);
  const { textMessage, onChangeText, sendTyped, sendReply, sendPicture, answer, resend } = useSending(talk);
  const pictures = usePictures(talk, sendPicture);
  const routines = useRoutines();
  const input = useRef<TextInput>(null);
  const list = useRef<MessageListHandle>(null);
  const panels = usePanels(input);
  const { panel } = panels;
  useHeader({ title: talk.ext.receiverNickName });
  useClosing(route.params);
  useEffect(() => WebSocketManagerModule.ensureConnection((open) => console.info('Chat socket:', open)), []);

  // Updated on each render, so that the lasting `actions` object below calls the current handlers
  // and not those of the first render.
  const latest = useRef({ answer, resend, ...pictures });
  latest.current = { answer, resend, ...pictures };
  const actions = useRef<ChatActions>(undefined);
  // Created on the first render and then kept. A new object each time would defeat the `memo` of
  // MessageList, which would then render again on every typed character. `bubbleActions` keeps the
  // talk and navigation of that first render, so anything that changes later must go through
  // `latest`.
  actions.current ??= {
    ...bubbleActions(talk, navigation),
    onAcceptRefuse: (message, status) => latest.current.answer(message, status),
    onResendMessage: (message) => latest.current.resend(message),
    onPreviewImage: (...picture) => latest.current.onPreviewImage(...picture),
  };

  // Focuses the field only if no panel is open, because its `onFocus` closes the panels. A member
  // who sends from the emoji panel can thus go on choosing emojis.
  function press() {
    sendTyped();
    if (!panel) input.current?.focus();
  }

  // Closes the panel first, so that it isn't still open when the member returns from choosing a
  // picture.
  function pickPicture() {
    panels.close();
    pictures.pick();
  }

  return (
    <View style={styles.page}>
      <ChatWarning talk={talk} navigation={navigation} />
      <View style={styles.talk}>
        {/* Comes before the messages so that the Tab key reaches it first. The layout shows it below them. */}
        <View>
          <ChatInputBar
            message={textMessage}
            showMoreSelector={panel === 'more'}
            showEmojiSelector={panel === 'emoji'}
            inputRef={input}
            onChangeText={onChangeText}
            onFocus={() => {
              panels.close();
              // The list doesn't exist until the history has loaded, hence the `?.`.
              list.current?.scrollToEnd(true);
            }}
            onEmoji={() => panels.toggle('emoji')}
            onMore={() => panels.toggle('more')}
            onCreateTextMessage={press}
          />
          {panel === 'more' ? (
            <ChatMoreSelector onLibrary={pickPicture} onRoutine={() => panels.open('routine')} />
          ) : null}
          {panel === 'emoji' ? (
            <ChatEmojiSelector onPress={(emoji) => onChangeText(textMessage + emoji)} />
          ) : null}
          {panel === 'routine' ? (
            <ChatRoutineSelector
              routines={routines}
              onRoutine={(text) => {
                panels.close();
                // No scrolling is needed here, because MessageList moves to the end itself when
                // its newest message is an own one.
                sendReply(text);
              }}
              onEdit={() => navigation.navigate('Routine')}
            />
          ) : null}
        </View>
        <View
          style={styles.messages}
          onStartShouldSetResponder={() => panel !== undefined}
          onResponderGrant={panels.close}
        >
          {loaded ? (
            <MessageList
              ref={list}
              messages={messages}
              talk={talk}
              actions={actions.current}
              noMore={noMore}
              failed={failed}
              onLoadOlder={loadOlder}
            />
          ) : failed ? (
            <PageError onRetry={retry} style={styles.failed} />
          ) : null}
          {/* Doesn't cover the text field, so that the member can continue to type. */}
          {pictures.isUploading ? (
            <View style={styles.uploading}>
              <Spinner />
              <Text style={styles.uploadingText}>上传中...</Text>
            </View>
          ) : null}
        </View>
      </View>
      <AttachmentPreview title="私信图片" {...pictures.preview} />
    </View>
  );
}

/** Marks the chat as read when it opens and closes, if it was opened from the list of chats. */
function useClosing(params: ChatParams) {
  // Lets the cleanup call the current `fetchUnread` without making it a dependency. As one, a new
  // function on each render would close and open the conversation again and again.
  const latest = useRef(params);
  latest.current = params;
  const { conversationId } = params;
  useEffect(() => {
    // Marks both the platform module and the app's store. Without a `conversationId` it does
    // nothing, but the other steps of the cleanup still run.
    const read = () => {
      if (!conversationId) return;
      KMEMModule.markConversationAsRead(conversationId);
      send(messageActions.markConversationAsRead(conversationId));
    };
    read();
    // Runs when the screen closes, and also before the effect starts for another `conversationId`.
    // In that case `read` still uses the old id, while `latest` already holds the new params.
    return () => {
      latest.current.fetchUnread?.();
      // Marks once more, to include messages that came while the chat was open. This comes before
      // the current conversation is reset.
      read();
      KMEMModule.cleanCurrentConversation();
      send(messageActions.resetCurrentConversationId());
    };
  }, [conversationId]);
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.SELECTABLE_BACK_COLOR },
  talk: { flex: 1, flexDirection: 'column-reverse' },
  messages: { flex: 1 },
  failed: { flex: 1 },
  uploading: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    backgroundColor: 'rgba(255, 255, 255, 0.8)',
  },
  uploadingText: { fontSize: themeConstants.SUNTEXT_FONT, lineHeight: 20, color: palette.inkSoft },
});
