import type { WebPageParams } from '../shell/routeParams';

/** Returns the address of a web page to open inside the app, with the parameters that the page needs. */
export function webAddress({ uri = '', ztc, zhima, eventPage, recruitPage }: WebPageParams): string {
  const address = uri.startsWith('http') ? uri : `http://${uri}`;
  return [
    `${address}${address.includes('?') ? '&' : '?'}from_app=true`,
    ztc && `ztc=${encodeURI(JSON.stringify(ztc))}`,
    zhima && `zhima=${encodeURIComponent(JSON.stringify(zhima))}`,
    eventPage && 'eventPage=1',
    recruitPage && 'recruitPage=1',
  ]
    .filter(Boolean)
    .join('&');
}
