/** The bucket is a part of the host's name, except on a machine that has none. */
export function bucketAddress(endpoint: string, bucket: string): string {
  const { protocol, host, hostname } = new URL(/^https?:/.test(endpoint) ? endpoint : `https://${endpoint}`);
  const nameless = hostname === 'localhost' || /^[\d.]+$/.test(hostname);
  return nameless ? `${protocol}//${host}/${bucket}` : `${protocol}//${bucket}.${host}`;
}
