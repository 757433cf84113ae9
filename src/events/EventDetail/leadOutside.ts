import { actionSheet, alert } from '../../platform/dialogs';
import { openURL } from '../../platform/links';
import { askShareTarget, UMShareModule } from '../../platform/UMShareModule';
import { settings } from '../../settings';
import type { EventRecord } from '../../store/records/event';

/** Asks where to share the event's public page. */
export const shareEvent = ({ id, title }: EventRecord): void =>
  askShareTarget((target) =>
    UMShareModule.share(
      '我在Kinmora上发现了一个好活动',
      null,
      `${settings.memberSite}/#/event/${id}`,
      title,
      target,
    ),
  );

/** These characters have a meaning of their own in the map's address. */
const escaped = (text: string) => text.replace(/[%&#+\s]/g, encodeURIComponent);

const mapLink = (address: string): string =>
  `baidumap://map/geocoder?address=${escaped(address)}&src=${settings.mapSource}`;

/** Offers to show the way to an event in a map app. */
export const openMap = (address = ''): void =>
  actionSheet({ title: '打开方式', options: ['百度', '取消'], cancelButtonIndex: 1 }, (index) => {
    if (index !== 0) return;
    openURL(mapLink(address)).catch(() => alert('', '没有安装百度地图，不能进行导航', [{ text: '知道了' }]));
  });
