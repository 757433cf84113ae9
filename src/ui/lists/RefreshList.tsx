import {
  cloneElement,
  type ReactElement,
  type ReactNode,
  type Ref,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useRef,
} from 'react';
import {
  FlatList,
  type FlatListProps,
  type ListRenderItemInfo,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import { NAVIGATION_BAR_HEIGHT, screenWidth, tabScreenHeight } from '../../shell/commonUtils/metrics';
import { HeaderShownContext } from '../../shell/navigation';
import { listOf } from '../../store/request';
import { palette, themeConstants } from '../../theme';
import { PageError } from '../PageError';
import { Picture } from '../Picture';
import type { PictureSource } from '../pictureProps';
import { ScreenBoundary } from '../ScreenBoundary';
import { Skeleton } from '../Skeleton';
import { Spinner } from '../Spinner';
import { Touch } from '../Touch';
import { ListSpinner } from './ListSpinner';
import type { RefreshProps } from './refreshProps';

type ListProps<Row> = FlatListProps<Row>;
/** A component, or a function that returns elements. */
type Build = (props: object) => ReactNode;
type Builder = ReactElement | Build | null;

export interface RefreshListProps<Row>
  extends Pick<
    ListProps<Row>,
    | 'renderItem'
    | 'numColumns'
    | 'getItemLayout'
    | 'initialNumToRender'
    | 'contentContainerStyle'
    | 'onScroll'
    | 'onScrollBeginDrag'
    | 'onScrollEndDrag'
    | 'onMomentumScrollBegin'
    | 'onMomentumScrollEnd'
  > {
  data: readonly Row[];
  /** False until the first answer or failure. */
  loaded?: boolean;
  loading?: boolean;
  refreshing?: boolean;
  noMore?: boolean;
  /** The error of the latest request. Every value that isn't empty counts. */
  error?: unknown;
  onLoadMore?: () => void;
  onRetry?: () => void;
  refreshControl?: ReactElement<RefreshProps>;
  ItemSeparatorComponent?: Build;
  ListHeaderComponent?: Builder;
  showHeaderWhenNoData?: boolean;
  /** Shown instead of the text at the end of the list. */
  ListFooterComponent?: ReactElement | null;
  noDataText?: string;
  emptyImage?: PictureSource;
  emptyButton?: ReactNode;
  emptyContainerHeight?: number;
  noMoreTitle?: string;
  loadMoreTitle?: string;
  /** The skeleton shown during the first load. */
  skeletonImage?: PictureSource;
  containerHeight?: number;
  /** The list view, so that a screen can scroll it. */
  flatRef?: Ref<FlatList<Row>>;
  style?: StyleProp<ViewStyle>;
}

/** The list for rows that load in pages. Also shows the first load, an empty list, errors and the end. */
export function RefreshList<Row>(props: RefreshListProps<Row>) {
  const data = listOf(props.data);
  const { loaded, loading, refreshing, noMore, error, onLoadMore, refreshControl } = props;
  const belowHeader = useContext(HeaderShownContext);
  const empty = data.length === 0;
  const busy = !!(loading || refreshing);

  // The list view reports its end only once. If another request is running then, or a refresh discards the
  // requested page, that page is requested afterwards.
  const atEnd = useRef<'asked' | 'waits'>(undefined);
  const loadMore = () => {
    // An empty list is always at its end and would request pages endlessly.
    if (empty) return;
    atEnd.current = busy ? 'waits' : 'asked';
    if (!busy && !noMore) onLoadMore?.();
  };
  const makeUp = useEffectEvent(() => {
    if (refreshing && atEnd.current) atEnd.current = 'waits';
    if (busy) return;
    const waits = atEnd.current === 'waits';
    atEnd.current = undefined;
    if (waits && !noMore && !error && !empty) onLoadMore?.();
  });
  useEffect(() => makeUp(), [busy, refreshing]);

  // Keeps the same function, because the list view would otherwise create all separators again.
  const buildSeparator = useRef(props.ItemSeparatorComponent);
  buildSeparator.current = props.ItemSeparatorComponent;
  const separator = useRef((props: object) => buildSeparator.current?.(props)).current;

  const keyOf = useMemo(() => keysOf(data), [data]);

  if (!loaded) {
    return (
      <View style={[styles.first, { height: props.containerHeight ?? tabScreenHeight }]}>
        {props.skeletonImage ? (
          <Skeleton source={props.skeletonImage} top={belowHeader ? 0 : NAVIGATION_BAR_HEIGHT} />
        ) : (
          <Spinner />
        )}
      </View>
    );
  }

  const { renderItem } = props;
  const renderRow = (info: ListRenderItemInfo<Row>) => (
    <ScreenBoundary onFail={leaveOut}>
      <Row info={info} render={renderItem} />
    </ScreenBoundary>
  );
  const header = props.ListHeaderComponent;
  const showHeader = header && (props.showHeaderWhenNoData || !empty);
  return (
    <FlatList
      ref={props.flatRef}
      data={data}
      renderItem={renderRow}
      keyExtractor={keyOf}
      numColumns={props.numColumns}
      getItemLayout={props.getItemLayout}
      ItemSeparatorComponent={props.ItemSeparatorComponent && !empty ? separator : undefined}
      ListHeaderComponent={showHeader ? built(header) : undefined}
      ListEmptyComponent={<Empty {...props} busy={busy} />}
      ListFooterComponent={<Footer {...props} />}
      // If no rows could be loaded, there is a retry button instead.
      refreshControl={refreshControl && cloneElement(refreshControl, { enabled: !error || !empty })}
      onEndReached={loadMore}
      onEndReachedThreshold={0.5}
      contentContainerStyle={props.contentContainerStyle}
      onScroll={props.onScroll}
      scrollEventThrottle={30}
      onScrollBeginDrag={props.onScrollBeginDrag}
      onScrollEndDrag={props.onScrollEndDrag}
      onMomentumScrollBegin={props.onMomentumScrollBegin}
      onMomentumScrollEnd={props.onMomentumScrollEnd}
      initialNumToRender={props.initialNumToRender ?? 10}
      maxToRenderPerBatch={3}
      windowSize={7}
      removeClippedSubviews={false}
      showsVerticalScrollIndicator={false}
      style={[styles.list, props.style]}
    />
  );
}

/** Leaves out rows that can't be rendered. */
const leaveOut = () => {};

interface RowProps<Item> {
  info: ListRenderItemInfo<Item>;
  render: ListProps<Item>['renderItem'];
}
const Row = <Item,>({ info, render }: RowProps<Item>) => render?.(info) ?? null;

/** Returns keys that don't change when rows before them are added or removed. Repeated rows differ. */
function keysOf(rows: readonly unknown[]) {
  const times = new Map<unknown, number>();
  const keys = rows.map((row, index) => {
    const id = (row as { id?: unknown } | null)?.id ?? `row ${index}`;
    const before = times.get(id) ?? 0;
    times.set(id, before + 1);
    return before ? `${id} ${before}` : String(id);
  });
  return (_row: unknown, index: number) => keys[index] ?? String(index);
}

/** Renders a header function as one permanent component, so that it can use hooks and keeps its state. */
const built = (header: NonNullable<Builder>) =>
  typeof header === 'function' ? <Built build={header} /> : header;
const Built = ({ build }: { build: Build }) => build({});

function Empty<Row>(props: RefreshListProps<Row> & { busy: boolean }) {
  const { error, busy, emptyImage, emptyButton, emptyContainerHeight: height = tabScreenHeight } = props;
  if (error) {
    return (
      <PageError error={error} style={{ height: tabScreenHeight }} loading={busy} onRetry={props.onRetry} />
    );
  }
  if (busy) return null;
  return (
    <View style={[styles.empty, { height }]}>
      {emptyImage ? <Picture source={emptyImage} style={styles.emptyImage} /> : null}
      {emptyButton}
      {emptyImage || emptyButton ? null : (
        <Text style={styles.emptyText}>{props.noDataText ?? '暂无数据'}</Text>
      )}
    </View>
  );
}

function Footer<Row>(props: RefreshListProps<Row>) {
  const { noMore, error } = props;
  if (noMore && props.ListFooterComponent && !error) return props.ListFooterComponent;
  if (!listOf(props.data).length) return null;
  if (noMore) {
    return (
      <View style={styles.footer}>
        <Text style={styles.footerText}>{props.noMoreTitle ?? '这是我的底线了'}</Text>
      </View>
    );
  }
  if (error) {
    return (
      <Touch style={styles.footer} onPress={props.onLoadMore}>
        <Text style={styles.footerText}>点击我重新加载</Text>
      </Touch>
    );
  }
  return (
    <View style={styles.footer}>
      {/* Only turns while the next page is loading, because it is usually far below the visible part. */}
      <ListSpinner animating={!!(props.loading || props.refreshing)} color={themeConstants.ASSIST_COLOR} />
      <Text style={styles.footerText}>{props.loadMoreTitle ?? '玩命加载中....'}</Text>
    </View>
  );
}

const { WHITE_COLOR } = themeConstants;
const styles = StyleSheet.create({
  first: { width: '100%', alignItems: 'center', justifyContent: 'center', backgroundColor: WHITE_COLOR },
  list: { flex: 1, width: '100%', backgroundColor: WHITE_COLOR },
  empty: { width: '100%', alignItems: 'center', justifyContent: 'center' },
  emptyImage: {
    width: 0.56 * screenWidth,
    height: 0.56 * screenWidth,
    marginTop: -NAVIGATION_BAR_HEIGHT,
  },
  emptyText: {
    paddingHorizontal: 40,
    fontSize: themeConstants.SMALLTITLE_FONT,
    lineHeight: 18,
    color: palette.caption,
    textAlign: 'center',
    wordBreak: 'keep-all',
  },
  footer: {
    width: '100%',
    height: 40,
    marginVertical: 30,
    flexDirection: 'row',
    gap: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  footerText: { fontSize: themeConstants.MINITEXT_FONT, lineHeight: 16, color: palette.caption },
});
