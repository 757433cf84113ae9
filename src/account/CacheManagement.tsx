/*
 * Shows how much the page cache holds, per page and in total, and expires one page's data or
 * everything after a confirmation. useInventory owns the rows and the flags, and the component
 * derives its totals and disabled states from them. The inventory is read on mount, on focus, on a
 * retry or refresh and after an expiry, so the figures come from the cache and are not adjusted by
 * hand.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, Text, View } from 'react-native';
import { alert } from '../platform/dialogs';
import type { ScreenProps } from '../shell/navigation';
import { formatBytes, type InventoryRow, pageCache } from '../shell/pageCache';
import { palette, themeConstants } from '../theme';
import { RoundButton } from '../ui/RoundButton';
import { Touch } from '../ui/Touch';

/**
 * Looked up by the row's id, so an id that the inventory returns but this object lacks would leave
 * its card without a description.
 */
const DESCRIPTIONS = {
  home: '首页列表与推荐内容',
  projects: '项目页各分类的列表数据',
  profile: '个人资料、统计及菜单',
};

/** Lists what the page cache holds on this device, and lets it expire. */
export default function CacheManagement({ navigation }: ScreenProps<'CacheManagement'>) {
  const { rows, busy, loading, error, load, expire } = useInventory();
  // Reads at once and again on focus, because other pages may have filled the cache in between.
  // Should the focus event also fire for the first showing, load drops the second call while the
  // first is under way. The returned function removes the listener on unmount.
  useEffect(() => {
    load();
    return navigation.addListener('focus', load);
  }, [navigation, load]);

  // Without a row, the texts and the action cover the whole cache, as expire(undefined) ends in
  // expireAll. The bottom button therefore wraps its call as () => confirm(); if it passed confirm
  // itself, a press event could be taken for a row.
  const confirm = (row?: InventoryRow) =>
    alert(
      row ? `过期${row.title}缓存` : '全部页面缓存过期',
      row
        ? `让${row.title}的缓存立即过期？下次进入该页面会重新加载。`
        : '让所有页面缓存立即过期？下次进入对应页面会重新加载。',
      [
        { text: '取消', style: 'cancel' },
        { text: '立即过期', onPress: () => expire(row) },
      ],
    );

  // Counts pages, not entries: rows with 3, 0 and 2 entries give 2. At 0 the button for all pages
  // is faded and gets no handler.
  const kept = rows.filter((row) => row.entries > 0).length;
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <View style={styles.card}>
        <Text style={styles.caption}>页面缓存总数据量</Text>
        <Text style={styles.total}>{formatBytes(rows.reduce((sum, row) => sum + row.bytes, 0))}</Text>
        <Text style={styles.caption}>{`已缓存 ${kept} 个页面`}</Text>
        {loading ? (
          <ActivityIndicator size="small" color={MAIN_COLOR} style={styles.loading} aria-label="加载中" />
        ) : null}
      </View>
      <Text style={styles.hint}>统计本机各账号及游客的页面缓存，图片、聊天记录和登录信息不计入。</Text>
      {error ? (
        <Touch onPress={load} style={styles.retry}>
          <Text style={styles.error}>缓存信息读取失败，点击重试</Text>
        </Touch>
      ) : null}
      {rows.map((row) => (
        <View key={row.id} style={styles.card}>
          <View style={styles.line}>
            <Text style={styles.title}>{row.title}</Text>
            <Text style={styles.size}>{formatBytes(row.bytes)}</Text>
          </View>
          <Text style={styles.caption}>{DESCRIPTIONS[row.id]}</Text>
          <View style={styles.line}>
            <Text style={styles.caption}>{statusOf(row)}</Text>
            <ExpireButton
              label={`${row.title}：立即过期`}
              disabled={busy || loading || row.entries === 0}
              onPress={() => confirm(row)}
            />
          </View>
        </View>
      ))}
      <Text style={styles.hint}>
        页面数据有效期为24小时；打开页面时优先展示有效缓存，并在后台更新。手动过期后，下次进入会重新加载。
      </Text>
      <View style={busy || loading || kept === 0 ? styles.faded : undefined}>
        <RoundButton
          title={busy ? '处理中…' : '全部页面缓存过期'}
          buttonStyle={styles.all}
          titleStyle={styles.allTitle}
          onPress={busy || loading || kept === 0 ? undefined : () => confirm()}
        />
      </View>
      <Touch onPress={load} disabled={busy} style={styles.retry}>
        <Text style={styles.link}>刷新缓存统计</Text>
      </Touch>
    </ScrollView>
  );
}

/**
 * Entries outweigh the expired flag: a page with 2 entries reads as cached even if the flag is
 * set. The flag just tells an expired page from one that holds nothing.
 */
function statusOf({ entries, expired }: InventoryRow) {
  if (entries > 0) return `已缓存 · ${entries}份数据`;
  return expired ? '已过期' : '暂无缓存';
}

/**
 * The label names the page for screen readers, because the visible text is the same on every card.
 */
function ExpireButton({
  label,
  disabled,
  onPress,
}: {
  label: string;
  disabled: boolean;
  onPress: () => void;
}) {
  return (
    <Touch
      label={label}
      disabled={disabled}
      onPress={onPress}
      style={[styles.expire, disabled && styles.faded]}
    >
      <Text style={styles.link}>立即过期</Text>
    </Touch>
  );
}

/** Reads the page cache's entries and lets them expire. Each of the two runs only once at a time. */
function useInventory() {
  // The rows stay as they are while a reload runs or after it fails, so the totals don't drop to
  // zero; the error appears above the old figures.
  const [rows, setRows] = useState<InventoryRow[]>([]);
  const [busy, setBusy] = useState(false);
  const [loading, setLoading] = useState(false);
  const [error, setError] = useState(false);
  // A ref and not the busy and loading states, because a second press before the next render would
  // still see the old state, while the ref changes at once. The two flags are separate because
  // expire calls load while its own flag is set.
  const underWay = useRef({ listing: false, expiry: false });

  const load = useCallback(async () => {
    if (underWay.current.listing) return;
    underWay.current.listing = true;
    setLoading(true);
    setError(false);
    try {
      setRows(await pageCache.inventory());
    } catch {
      setError(true);
    }
    // Reached after success and failure alike, since the catch swallows the error. A return added
    // inside the try would skip this, leave the flag set and block later loads.
    underWay.current.listing = false;
    setLoading(false);
  }, []);

  const expire = useCallback(
    async (row?: InventoryRow) => {
      if (underWay.current.expiry) return;
      underWay.current.expiry = true;
      setBusy(true);
      try {
        // The expiry has to finish before the inventory is read, or the old sizes would show
        // again. As load handles its own failure, the catch below is reached when the expiry
        // itself fails.
        await (row ? pageCache.expire(row.id) : pageCache.expireAll());
        await load();
      } catch {
        setError(true);
      }
      underWay.current.expiry = false;
      setBusy(false);
    },
    [load],
  );
  return { rows, busy, loading, error, load, expire };
}

/**
 * Declared below the components that use it, which works because they read it while rendering,
 * after the whole module has run.
 */
const { DIVISION_BACK_COLOR, MAIN_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;

/**
 * The expire button keeps a touch height of 44, but its margins of -12 take 24 back, so it adds
 * just 20 to the height of its line.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: DIVISION_BACK_COLOR },
  content: { padding: 15, gap: 10 },
  card: { padding: 15, gap: 8, borderRadius: 10, backgroundColor: WHITE_COLOR },
  // Placed over the page, so that nothing moves under the member's finger when it appears.
  loading: { position: 'absolute', top: 15, right: 15 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  caption: { fontSize: 13, lineHeight: 18, color: palette.inkSoft },
  total: { fontSize: 32, lineHeight: 43, fontWeight: 'bold', color: TEXT_COLOR },
  title: { fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  size: { fontSize: 15, lineHeight: 22, color: TEXT_COLOR },
  hint: { fontSize: 12, lineHeight: 18, color: palette.caption },
  retry: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  error: { fontSize: 14, lineHeight: 20, color: palette.destructive },
  link: { fontSize: 14, lineHeight: 20, color: MAIN_COLOR },
  expire: { minHeight: 44, paddingLeft: 15, marginVertical: -12, justifyContent: 'center' },
  faded: { opacity: 0.4 },
  all: { height: 44, borderRadius: 5, backgroundColor: MAIN_COLOR },
  allTitle: { fontSize: 16, fontWeight: 'bold' },
});
