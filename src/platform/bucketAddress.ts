/**
 * Returns the address of a bucket. Its name becomes part of the host name, except for "localhost" and IP
 * addresses.
 */
export function bucketAddress(endpoint: string, bucket: string): string {
  const { protocol, host, hostname } = new URL(/^https?:/.test(endpoint) ? endpoint : `https://${endpoint}`);
  const nameless = hostname === 'localhost' || /^[\d.]+$/.test(hostname);
  return nameless ? `${protocol}//${host}/${bucket}` : `${protocol}//${bucket}.${host}`;
}
