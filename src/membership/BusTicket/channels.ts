import alipay from '../../image/pay_alipay.png';
import wechat from '../../image/pay_wechat.png';
import type { PaymentChannel } from '../../store/records/payment';

interface ChannelTexts {
  title: string;
  icon: number;
  /** The beginning of the links that open the channel's own app. */
  scheme: string;
}

/** The ways to pay, in the order in which the checkout shows them. */
const channels: Record<PaymentChannel, ChannelTexts> = {
  wx_wap: { title: '微信', icon: wechat, scheme: 'weixin' },
  alipay_wap: { title: '支付宝', icon: alipay, scheme: 'alipay' },
};

export const CHANNELS = Object.entries(channels) as [PaymentChannel, ChannelTexts][];
