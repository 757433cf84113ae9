const PROCESS = 'x-oss-process';

/** Returns the address at which the object storage converts the picture, by default to a smaller version. */
export function withOssImageStyle<Address>(address: Address, style = 'style/small'): Address | string {
  if (typeof address !== 'string' || address === '') return address;
  const [whole = ''] = address.split('#', 1);
  const [path = ''] = whole.split('?', 1);
  const wanted = `${PROCESS}=${style}`;
  const isProcess = (pair: string) => pair.split('=', 1)[0] === PROCESS;

  const pairs = whole
    .slice(path.length + 1)
    .split('&')
    .filter(Boolean);
  const place = pairs.findIndex(isProcess);
  const query = pairs.flatMap((pair, index) => {
    if (index === place) return wanted;
    return isProcess(pair) ? [] : pair;
  });
  if (place < 0) query.push(wanted);
  return `${path}?${query.join('&')}${address.slice(whole.length)}`;
}
