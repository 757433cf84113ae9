import { type ReactNode, useRef, useState } from 'react';
import { FlatList, StyleSheet, Text, View, type ViewToken } from 'react-native';
import { ChatLatestButton } from '../ui/ChatLatestButton';
import { AssistantButton } from './AssistantButton';
import { useAssistant } from './AssistantContext';
import { assistantStyles } from './assistantStyles';
import type { AssistantMessage } from './core';

interface TalkListProps {
  messages: AssistantMessage[];
  renderMessage: (message: AssistantMessage, isLast: boolean) => ReactNode;
  /** Asks for older messages; without it there are none. */
  onOlder?: () => Promise<unknown>;
  /** Receives the ids of the messages that the member has had time to read. */
  onSeen: (ids: AssistantMessage['id'][]) => void;
  header?: ReactNode;
  empty: string;
  latestId: string;
}

/** So near to its end, a list follows new messages. */
const NEAR = 80;
const READING = { minimumViewTime: 400, viewAreaCoveragePercentThreshold: 50 };

/** A conversation, the newest message at its foot. */
export function TalkList({
  messages,
  renderMessage,
  onOlder,
  onSeen,
  header,
  empty,
  latestId,
}: TalkListProps) {
  const { t } = useAssistant();
  const list = useRef<FlatList<AssistantMessage>>(null);
  const following = useRef(true);
  const older = useRef(false);
  const [away, setAway] = useState(false);
  const seen = useRef(onSeen);
  seen.current = onSeen;
  const [watch] = useState(
    () =>
      ({ viewableItems }: { viewableItems: ViewToken<AssistantMessage>[] }) =>
        seen.current(viewableItems.map(({ item }) => item.id)),
  );

  async function loadOlder() {
    const before = messages.length;
    older.current = true;
    await onOlder?.();
    if (messages.length === before) older.current = false;
  }
  const toEnd = (animated: boolean) => {
    following.current = true;
    setAway(false);
    list.current?.scrollToEnd({ animated });
  };
  return (
    <View style={assistantStyles.fill}>
      <FlatList
        ref={list}
        data={messages}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item, index }) => <>{renderMessage(item, index === messages.length - 1)}</>}
        ListHeaderComponent={
          <>
            {onOlder ? (
              <AssistantButton title={t('older_messages')} onPress={() => void loadOlder()} />
            ) : null}
            {header}
          </>
        }
        ListEmptyComponent={<Text style={[assistantStyles.notice, styles.empty]}>{empty}</Text>}
        contentContainerStyle={styles.content}
        scrollEventThrottle={100}
        onScroll={({ nativeEvent: { contentSize, contentOffset, layoutMeasurement } }) => {
          following.current = contentSize.height - contentOffset.y - layoutMeasurement.height < NEAR;
          setAway(!following.current);
        }}
        onContentSizeChange={() => {
          // What comes in above leaves the reader where they are.
          if (older.current) older.current = false;
          else if (following.current) toEnd(false);
          else setAway(true);
        }}
        maintainVisibleContentPosition={{ minIndexForVisible: 1 }}
        viewabilityConfig={READING}
        onViewableItemsChanged={watch}
      />
      <ChatLatestButton testId={latestId} visible={away && messages.length > 0} onPress={() => toEnd(true)} />
    </View>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 15, paddingVertical: 10, gap: 12 },
  empty: { paddingVertical: 60, paddingHorizontal: 40 },
});
