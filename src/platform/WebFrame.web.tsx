import { useEffect, useRef } from 'react';
import type { WebFrameProps } from './types';

/**
 * A web page inside the app. The browser doesn't tell where a page of another host goes,
 * so the service's pages report each address themselves, by a message with the key `address`.
 */
export function WebFrame({ uri, onAddress, takesOver }: WebFrameProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const latest = useRef({ onAddress, takesOver });
  latest.current = { onAddress, takesOver };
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
  // A script in an address would run as part of the app.
  const page = /^https?:\/\/[^/?#]/i.test(uri) ? uri : undefined;
  return <iframe ref={frame} src={page} title="网页" style={whole} />;
}

const whole = { flex: 1, width: '100%', border: 0, backgroundColor: '#fff' } as const;
