import { type ReactNode, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { FlatList, StyleSheet, Text, View, type ViewToken } from 'react-native';
import { useUpsideDown } from '../platform/upsideDown';
import { Announcement } from '../ui/Announcement';
import { ChatLatestButton } from '../ui/ChatLatestButton';
import { Spinner } from '../ui/Spinner';
import { AssistantButton } from './AssistantButton';
import { useAssistant } from './AssistantContext';
import { assistantStyles, colors } from './assistantStyles';
import type { AssistantMessage } from './core';

interface TalkListProps {
  messages: AssistantMessage[];
  /** Returns the name of the message's author, or undefined for the member's own messages. */
  speakerOf: (message: AssistantMessage) => string | undefined;
  renderMessage: (message: AssistantMessage, isLast: boolean) => ReactNode;
  /** Loads older messages. Not set if there are none. */
  onOlder?: () => Promise<unknown>;
  /** Receives the ids of the messages that have been in view long enough to be read. */
  onSeen: (ids: AssistantMessage['id'][]) => void;
  header?: ReactNode;
  /** The number of unread messages, shown while the member has scrolled up. */
  unread?: number;
  empty: string;
  /** Whether the conversation is still loading. */
  loading: boolean;
  /** How many people `header` proposes. As long as there are no messages, the list scrolls to the first of them. */
  findings?: number;
  latestId: string;
}

/** Within this distance from its end, the list follows new messages. */
const NEAR = 80;
const READING = { minimumViewTime: 400, viewAreaCoveragePercentThreshold: 50 };

/**
 * A conversation with the newest message at the bottom. The list is inverted: it opens at its end and stays there
 * when files are added below it, and older messages are added out of sight.
 */
export function TalkList({
  messages,
  speakerOf,
  renderMessage,
  onOlder,
  onSeen,
  header,
  unread = 0,
  empty,
  loading,
  findings = 0,
  latestId,
}: TalkListProps) {
  const { t } = useAssistant();
  const list = useRef<FlatList<AssistantMessage>>(null);
  const [away, setAway] = useState(false);
  const newestFirst = useMemo(() => [...messages].reverse(), [messages]);
  useUpsideDown(list, newestFirst);
  const seen = useRef(onSeen);
  seen.current = onSeen;
  const [watch] = useState(
    () =>
      ({ viewableItems }: { viewableItems: ViewToken<AssistantMessage>[] }) =>
        seen.current(viewableItems.map(({ item }) => item.id)),
  );

  const toEnd = (animated: boolean) => {
    setAway(false);
    list.current?.scrollToOffset({ offset: 0, animated });
  };
  const [newest] = newestFirst;
  const follow = useEffectEvent(() => {
    if (!away || newest?.role === 'user') toEnd(false);
  });
  useLayoutEffect(() => follow(), [newest?.id]);
  const shownFindings = useRef(0);
  const showFindings = (_width: number, height: number) => {
    if (newest || findings === shownFindings.current) return;
    shownFindings.current = findings;
    // The largest offset of an inverted list is its top. `scrollToEnd` does nothing in a list without messages.
    list.current?.scrollToOffset({ offset: height, animated: false });
  };
  const received = newestFirst.find(speakerOf);
  return (
    <View style={assistantStyles.fill}>
      <View style={assistantStyles.fill}>
        <FlatList
          ref={list}
          inverted
          data={newestFirst}
          keyExtractor={({ id }) => String(id)}
          renderItem={({ item }) => <View style={styles.line}>{renderMessage(item, item === newest)}</View>}
          ListFooterComponent={
            <>
              {onOlder ? (
                <AssistantButton title={t('older_messages')} onPress={() => void onOlder()} />
              ) : null}
              {header}
            </>
          }
          ListEmptyComponent={
            loading ? (
              <View style={styles.loading}>
                <Spinner />
              </View>
            ) : (
              <Text style={[assistantStyles.notice, styles.empty]}>{empty}</Text>
            )
          }
          initialNumToRender={12}
          maxToRenderPerBatch={4}
          windowSize={7}
          onContentSizeChange={showFindings}
          contentContainerStyle={styles.content}
          keyboardShouldPersistTaps="handled"
          scrollEventThrottle={100}
          onScroll={({ nativeEvent }) => setAway(nativeEvent.contentOffset.y >= NEAR)}
          maintainVisibleContentPosition={KEEP_PLACE}
          viewabilityConfig={READING}
          onViewableItemsChanged={watch}
        />
        {loading ? null : (
          <Announcement id={received?.id} text={received && `${speakerOf(received)}：${received.body}`} />
        )}
        <ChatLatestButton
          testId={latestId}
          visible={away && messages.length > 0}
          onPress={() => toEnd(true)}
        />
      </View>
      {away && unread > 0 ? (
        <AssistantButton
          title={`${t('unread_count', { count: unread })} ↓`}
          titleStyle={styles.unread}
          onPress={() => toEnd(true)}
        />
      ) : null}
    </View>
  );
}

const KEEP_PLACE = { minIndexForVisible: 0, autoscrollToTopThreshold: 20 };

const styles = StyleSheet.create({
  // In an inverted list, the end is the top. Few messages therefore start at the top.
  content: { flexGrow: 1, justifyContent: 'flex-end', paddingHorizontal: 15, paddingVertical: 10 },
  // No `gap` in the list: if the edge of the part to be drawn falls into one, the list view draws all rows.
  line: { paddingTop: 12 },
  unread: { color: colors.alert },
  loading: { paddingTop: 72, paddingBottom: 60, alignItems: 'center' },
  empty: { paddingTop: 72, paddingBottom: 60, paddingHorizontal: 40 },
});
