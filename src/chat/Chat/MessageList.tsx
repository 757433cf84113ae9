/*
 * Shows a chat's messages in an inverted FlatList, where offset 0 and index 0 belong to the newest
 * message and the list's end to the oldest. Messages come in oldest first and are reversed for the
 * list. Scroll events record in a ref whether the reader is near the newest message, and an effect
 * reads that ref when a new message arrives to decide whether to move there. Nearing the far end
 * asks the parent for older messages.
 */
import {
  memo,
  type Ref,
  useCallback,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import {
  ActivityIndicator,
  FlatList,
  type ListRenderItemInfo,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import { useUpsideDown } from '../../platform/upsideDown';
import type { KMMessage } from '../../store/records/message';
import { EMMessageDirection } from '../../store/types/imMessageTypes';
import { palette, themeConstants } from '../../theme';
import { Announcement } from '../../ui/Announcement';
import { ChatLatestButton } from '../../ui/ChatLatestButton';
import { Touch } from '../../ui/Touch';
import { type ChatActions, ChatMessageItem } from './ChatMessageItem';
import type { Talk } from './talk';
import { timeLine } from './timeLine';
import { wordsOf } from './wordsOf';

interface MessageListProps {
  /** Oldest first. */
  messages: KMMessage[];
  talk: Talk;
  actions: ChatActions;
  noMore: boolean;
  /** Loading older messages has failed. */
  failed: boolean;
  /**
   * Called when the list comes within three screen heights of its oldest loaded message, and by a
   * tap on the retry text. `noMore` just removes the footer, so the callee has to cope with calls
   * after that.
   */
  onLoadOlder: () => void;
  ref: Ref<MessageListHandle>;
}

export interface MessageListHandle {
  scrollToEnd: (animated?: boolean) => void;
}

/** If the list is scrolled less than this from the newest message, it follows new ones. */
const NEAR = 120;

/**
 * The messages of a chat, the newest at the bottom. The list is inverted, so it opens at its end, and older
 * messages are added without moving what is visible.
 */
export const MessageList = memo(function MessageList(props: MessageListProps) {
  const { messages, talk, actions, noMore, failed, onLoadOlder, ref } = props;
  const { receiverNickName, receiverAvatar, senderAvatar } = talk.ext;
  const list = useRef<FlatList<KMMessage>>(null);
  // A ref, because the effect below needs the current value but a change alone needs no new
  // render.
  const nearEnd = useRef(true);
  const [showLatest, setShowLatest] = useState(false);
  // Copies first, since `reverse` works in place and would reorder the caller's array.
  const newestFirst = useMemo(() => [...messages].reverse(), [messages]);
  useUpsideDown(list, newestFirst);

  // Sets the flag itself, so that a message arriving before the next scroll event is followed too.
  const scrollToEnd = useCallback((animated = false) => {
    nearEnd.current = true;
    list.current?.scrollToOffset({ offset: 0, animated });
  }, []);
  useImperativeHandle(ref, () => ({ scrollToEnd }), [scrollToEnd]);

  const newest = newestFirst[0];
  const isOwn = newest?.direction === EMMessageDirection.EMMessageDirectionSend;
  // Depends on the id of the newest message, so older ones added at the far end don't trigger it.
  // An own message scrolls down even from far up in the history, a received one only if the reader
  // is near the end.
  useLayoutEffect(() => {
    if (isOwn || nearEnd.current) scrollToEnd();
  }, [newest?.messageId, isOwn, scrollToEnd]);

  const onScroll = useCallback(({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    // At an offset of 119 the list still follows new messages; at 120 it stops and the button
    // appears.
    nearEnd.current = nativeEvent.contentOffset.y < NEAR;
    setShowLatest(!nearEnd.current);
  }, []);

  const received = newestFirst.find(isReceived);
  // Index + 1 is the next older message here. The oldest loaded message has none, so `timeLine`
  // gets undefined as its second argument.
  const renderItem = ({ item: message, index }: ListRenderItemInfo<KMMessage>) => (
    <ChatMessageItem
      message={message}
      time={timeLine(message.timestamp, newestFirst[index + 1]?.timestamp)}
      receiverName={receiverNickName}
      receiverAvatar={receiverAvatar}
      senderAvatar={senderAvatar}
      {...actions}
    />
  );

  return (
    <View style={styles.page}>
      <FlatList
        ref={list}
        inverted
        data={newestFirst}
        renderItem={renderItem}
        keyExtractor={keyOf}
        onScroll={onScroll}
        scrollEventThrottle={16}
        onEndReached={onLoadOlder}
        onEndReachedThreshold={3}
        maintainVisibleContentPosition={keepPlace}
        initialNumToRender={12}
        maxToRenderPerBatch={8}
        windowSize={7}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
        ListFooterComponent={noMore ? null : <Older failed={failed} onRetry={onLoadOlder} />}
      />
      <Announcement id={received?.messageId} text={received && `${receiverNickName}：${wordsOf(received)}`} />
      <ChatLatestButton
        visible={showLatest}
        testId="private-latest-button"
        onPress={() => scrollToEnd(true)}
      />
    </View>
  );
});

const isReceived = ({ direction }: KMMessage) => direction === EMMessageDirection.EMMessageDirectionReceive;
const keyOf = ({ messageId }: KMMessage) => String(messageId);
/**
 * Defined outside the component, so that the list gets the same object on each render.
 */
const keepPlace = { minIndexForVisible: 0, autoscrollToTopThreshold: 20 };

/** Shown above the oldest loaded message while there are older ones. */
const Older = ({ failed, onRetry }: { failed: boolean; onRetry: () => void }) => (
  <View style={styles.older}>
    {failed ? (
      <Touch hitSlop={12} onPress={onRetry}>
        <Text style={styles.retry}>点击我重新加载</Text>
      </Touch>
    ) : (
      <ActivityIndicator size="small" color={themeConstants.ASSIST_COLOR} aria-label="加载中" />
    )}
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1 },
  // Aligns a short list to the top. In an inverted list that is the end.
  content: { flexGrow: 1, justifyContent: 'flex-end', paddingTop: 8, paddingBottom: 4 },
  older: { height: 44, alignItems: 'center', justifyContent: 'center' },
  retry: { fontSize: themeConstants.MINITEXT_FONT, lineHeight: 16, color: palette.caption },
});
