import { useContext, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { themeConstants } from '../theme';
import { FailedView } from './FailedView';
import type { WebFrameProps } from './types';

const TIME_LIMIT = 20_000;

/** Shows a web page inside the app. */
export function WebFrame(props: WebFrameProps) {
  const [attempt, setAttempt] = useState(1);
  return <Frame key={`${attempt} ${props.uri}`} {...props} onRetry={() => setAttempt(attempt + 1)} />;
}

/**
 * Browsers don't tell a page the addresses in its frames. So the service's pages send their address themselves,
 * in a message with the key `address`.
 */
function Frame({
  uri,
  label = '网页',
  onAddress,
  onLoad,
  takesOver,
  onRetry,
}: WebFrameProps & { onRetry: () => void }) {
  const frame = useRef<HTMLIFrameElement>(null);
  const latest = useRef({ onAddress, onLoad, takesOver });
  latest.current = { onAddress, onLoad, takesOver };
  const [reached, setReached] = useState<boolean>();
  const [drawn, setDrawn] = useState(false);
  const ready = !!reached && drawn;
  const Failed = useContext(FailedView);

  useEffect(() => {
    latest.current.onAddress?.(uri);
    const listen = ({ source, data }: MessageEvent) => {
      if (source === frame.current?.contentWindow && typeof data?.address === 'string') {
        if (!latest.current.takesOver?.(data.address)) latest.current.onAddress?.(data.address);
      }
    };
    addEventListener('message', listen);
    return () => removeEventListener('message', listen);
  }, [uri]);
  useEffect(() => {
    let open = true;
    canReach(uri).then((answer) => open && setReached(answer));
    return () => {
      open = false;
    };
  }, [uri]);
  useEffect(() => {
    if (!ready) return;
    // Moves the focus into the frame, so that the keyboard scrolls it. Does nothing if the member has selected
    // something else meanwhile.
    if (document.activeElement?.contains(frame.current)) frame.current?.contentWindow?.focus();
    latest.current.onLoad?.();
  }, [ready]);

  if (reached === false) {
    return (
      <View style={styles.middle}>
        <Failed onRetry={onRetry} />
      </View>
    );
  }
  return (
    <>
      <iframe
        ref={frame}
        src={isWebAddress(uri) ? uri : undefined}
        title={label}
        sandbox={onOwnHost(uri) ? ALLOWED : `${ALLOWED} allow-same-origin`}
        style={whole}
        onLoad={() => setDrawn(true)}
      />
      {ready ? null : (
        <View style={[styles.middle, styles.over]}>
          <ActivityIndicator color={themeConstants.MAIN_COLOR} aria-label="加载中" />
        </View>
      )}
    </>
  );
}

/** Allows the web page everything except navigating the whole app away. */
const ALLOWED = [
  'allow-scripts',
  'allow-forms',
  'allow-modals',
  'allow-downloads',
  'allow-popups',
  'allow-popups-to-escape-sandbox',
].join(' ');

/**
 * If the page is on the app's own host, it must not run as the same origin. Otherwise a script that a member
 * has got into it could read the app's storage.
 */
const onOwnHost = (uri: string) =>
  Object.assign(document.createElement('a'), { href: uri }).origin === location.origin;

/** Refuses addresses like "javascript:…", which would run as part of the app. */
const isWebAddress = (uri: string) => /^https?:\/\/[^/?#]/i.test(uri);

/** Browsers report no error for a frame that can't be loaded, so the address is tested before. */
async function canReach(uri: string): Promise<boolean> {
  if (!isWebAddress(uri)) return false;
  try {
    const signal = AbortSignal.timeout(TIME_LIMIT);
    const { ok, type } = await fetch(uri, { method: 'HEAD', mode: 'no-cors', signal });
    return ok || type === 'opaque';
  } catch {
    return false;
  }
}

const whole = { flex: 1, width: '100%', border: 0, backgroundColor: '#fff' } as const;

const styles = StyleSheet.create({
  middle: { flex: 1, width: '100%', alignItems: 'center', justifyContent: 'center' },
  over: { ...StyleSheet.absoluteFill, backgroundColor: '#fff' },
});
