import type { WebPageParams } from '../shell/routeParams';

/** The address of a page that opens inside the app, with what the page is to know. */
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
