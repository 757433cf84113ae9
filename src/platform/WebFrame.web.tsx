import { useEffect, useRef } from 'react';
import type { WebFrameProps } from './types';

/**
 * A web page inside the app. The browser doesn't tell where a page of another host goes,
 * so the service's pages report each address themselves, by a message with the key `address`.
 */
export function WebFrame({ uri, onAddress }: WebFrameProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const report = useRef(onAddress);
  report.current = onAddress;
  useEffect(() => {
    report.current?.(uri);
    const listen = ({ source, data }: MessageEvent) => {
      if (source === frame.current?.contentWindow && typeof data?.address === 'string') {
        report.current?.(data.address);
      }
    };
    addEventListener('message', listen);
    return () => removeEventListener('message', listen);
  }, [uri]);
  // A script in an address would run as part of the app.
  const page = /^https?:/.test(new URL(uri, location.href).protocol) ? uri : undefined;
  return <iframe ref={frame} src={page} title="网页" style={whole} />;
}

const whole = { flex: 1, width: '100%', border: 0, backgroundColor: '#fff' } as const;
