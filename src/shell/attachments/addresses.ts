const LEGACY_STYLE = /[?&]x-oss-process=style\/thumbnail/g;

/** The address of the full picture: older ones ask the storage for a small one. */
export function stripLegacyStyle(address: string): string {
  const [whole = '', fragment] = address.split('#');
  const path = whole.replace(LEGACY_STYLE, '');
  if (path === whole) return address;
  const tidy = path.includes('?') ? path : path.replace('&', '?');
  return fragment ? `${tidy}#${fragment}` : tidy;
}
