import type { ImageStyle, StyleProp } from 'react-native';
import { ownPicture } from '../platform/ownPicture';

/** One of the app's own pictures, or the address of another one. */
export type PictureSource = number | { uri?: string | null };

export interface PictureProps {
  source: PictureSource;
  style?: StyleProp<ImageStyle>;
  /** `center` doesn't enlarge the picture. */
  resizeMode?: 'cover' | 'contain' | 'stretch' | 'center';
  /** The name for screen readers. Some of the app's own pictures have one in `labels`. */
  label?: string;
  onLoad?: () => void;
  onError?: () => void;
}

/** The texts in the app's own pictures, by file name. */
const labels: Record<string, string> = {
  'vip-card': 'VIP会员',
  check: '已实名认证',
  home_verification_investor: '投资人',
  tabbar_home_job_verification: '工作已认证',
  tabbar_home_job_verification_gold: '工作已认证',
  ztc_label: '直通车',
  hot_hire: '招募中',
  idea_vip_corner: 'VIP',
  idea_bp_icon: '有商业计划书',
  eMessage_empty_holder: '还没有对话，看到合适的人，先打个招呼',
  search_empty_holder: '没有找到，换个词，或者少选一个条件',
  friend_empty_holder: '还没有好友，看到合适的人，先加个好友',
  followers_empty_holder: '还没有人关注，完善资料会让更多人看到你',
  followingUser_empty_holder: '还没有关注的人，关注后，随时能在这里找到',
  followingIdeas_empty_holder: '还没有关注的项目，去“项目”里看看有没有喜欢的',
  ownIdeas_empty_holder: '还没有发布项目，写清在做什么，还缺谁',
  plan_empty_holder: '还没有商业计划书，传一份 PDF，让投资人先看懂你',
  visitor_empty_holder: '这里还没有人，过几天再来看看吧',
  contact_receive_empty_holder: '还没有收到联系，完善资料会让更多人找到你',
  contact_send_empty_holder: '还没有发出联系，想快点认识谁，就用极速联系',
  interaction_empty_holder: '暂时没有互动，有新进展会第一时间告诉你',
  invitation_empty_holder: '还没有邀请记录，邀请好友，一起找合伙人',
  exchange_empty_holder: '还没有兑换记录，邀请好友得积分，再来兑换',
  launch_empty_holder: '还没有开通记录，开通直通车后会记在这里',
  payment_empty_holder: '还没有购买记录，购买和优惠会记在这里',
  comments_empty_holder: '还没有评论，来说第一句话',
  own_listing_empty_holder: '您还没入驻过快招募展位，把生意摆出来，各地的伙伴会来问',
  own_need_empty_holder: '您当前还没有合伙需求，写下来，合适的人才找得到你',
  need_empty_holder: '这里还没有机会，发布一个，让合适的人找到你',
  tabbar_home_loginBack: '登录后，遇见合伙人，登录或注册',
  update_alertIcon: '发现新版本，更稳，也更快',
  jd_alert_back: '写下你要找的人，需求越清楚，合适的人来得越快，去发布需求',
  invitation_back: '邀请好友，一起创业，好友注册并完善资料，你就得积分',
  mission_invitation_yellow: '马上邀请好友',
  verification_background: '认证会员，更值得信任，认证一次，合伙人处处看得见',
  bp_step1: '第一步，打开聊天里的 PDF 文件，点右上角的更多',
  bp_step2: '第二步，选用其他应用打开，再选 Kinmora',
  profile_verification_founder: '创始人，营业执照',
  profile_verification_worker: '职场人，名片或工牌',
  profile_verification_investor: '投资人，名片或工牌',
  profile_verification_edt: '学生或教育，毕业证或学生证',
  verification_upload_work: '上传工牌、名片或在职证明',
  verification_upload_investor: '上传名片、工牌或在职证明',
  verification_upload_founder: '上传营业执照正面照片',
  verification_edu_uploader: '上传毕业证书或学生证',
  verification_realName_uploader: '上传手持身份证的照片',
  verification_upload: '再加一张照片',
  mission_imageUploader: '上传完成任务的截图',
};

export const labelOf = (source: PictureSource) => labels[ownPicture(source)?.name ?? ''];
