/*
 * Holds the assistant's default wording and finds the text for a key or an error code. The
 * service's own set is checked by uiConfigView, which accepts it as a whole or returns null.
 * assistantText looks for a key in that set first, then in the defaults, and fills in the
 * placeholders; errorText only chooses the key and leaves the rest to assistantText. The lookups
 * see own properties only, and nothing here changes after loading, so the same arguments give the
 * same text.
 */
import { isRecord } from '../../agent/values';
import type { AssistantUiConfig } from '../../store/records/assistant';

/** All texts of the assistant. The service can replace each of them. */
export const DEFAULT_TEXTS = {
  // Errors
  error_assistant_circle_limit:
    '免费用户只能同时发起1个未结束的合伙圈，升级会员可开启更多合伙圈。当前草稿已保留。',
  error_assistant_quota_insufficient: '本期 AI 额度不足，输入内容已保留',
  error_assistant_quota_unavailable: '额度服务暂不可用，请保留输入并稍后重试',
  error_assistant_matching_budget: '本轮匹配预算已用完，稍后继续匹配',
  error_not_logged_in: '请先登录',
  error_ai_assistant_unavailable: 'AI暂未开放',
  error_network_error: '网络结果未确认，请保留草稿并重试',
  error_version_conflict: '内容已更新，请刷新后再操作',
  error_circle_forbidden: '你暂时无法访问这个圈子',
  error_circle_not_active: '圈子已暂停或关闭',
  error_invitation_closed: '邀请状态已改变，请刷新',
  error_assistant_rate_limited: '请求较多，请稍后再试',
  error_idempotency_conflict: '上次请求仍待确认，请勿更改内容重试',
  error_task_timeout: '生成超时，可重试原任务',
  error_assistant_model_failed: 'AI生成失败，请稍后重试',
  error_profile_changed: '画像已更新，请重新生成',
  error_assistant_config_unavailable: '界面配置暂不可用，请稍后刷新',
  error_default: '操作未完成，请刷新或稍后重试',
  error_invitation_expired: '邀请已过期，你尚未加入这个圈子',

  // Quota
  quota_title: 'AI 服务额度',
  quota_remaining: '剩余 {count}%',
  quota_balance: '剩余 {remaining} / {allowance} credits',
  quota_pending: '有 {count} credits 正在预留或核对',
  quota_reset: '下次恢复：{time}（本地时间）',
  quota_free: '免费体验',
  quota_member: '会员体验',
  quota_preview: '试运行 · 模拟消耗，不扣费、不限制使用',
  quota_enforced: 'AI 服务额度 · 按实际用量结算',
  quota_plan_enforced: '会员与免费额度按各自周期独立计算',
  quota_plan_notice: '当前会员档位独立试运行，切换档位后不合并原额度',
  quota_incomplete: '用量为尽力统计，缺失记录不代表零消耗',
  quota_unavailable: '额度信息暂不可用',
  quota_details: '查看使用明细 ›',
  quota_upgrade: '升级会员权益',
  quota_upgrade_more: '升级会员权益，获得更多额度',
  circle_limit_title: '合伙圈数量已达上限',

  // Usage records
  usage_consumption: '消耗 {count} credits',
  usage_loaded_notice: '以下汇总仅包含已加载的调用记录',
  usage_partial: '已计 {count} credits，另有调用待确认',
  usage_title: 'AI 使用明细',
  usage_empty: '暂无用量记录',
  usage_loading: '正在加载…',
  usage_more: '加载更早记录',
  usage_failed: '加载失败，点击重试',
  usage_task: '任务 {id}',
  usage_credit: '模拟消耗 {count} credits',
  usage_unknown: '用量或换算待确认',
  usage_no_charge: '未模拟扣减',
  usage_tokens: '输入 {input} · 输出 {output} Token',
  usage_model: '模型：{name}',
  usage_extra: '缓存 {cached} · 思考 {reasoning} Token（包含于总量）',
  usage_tool: '工具：{name}',
  usage_conversation: '主对话',
  usage_compose: '生成发言',
  usage_suggestion: '回复建议',
  usage_match: '合伙圈匹配',
  usage_expand: '展开明细 ▾',
  usage_collapse: '收起明细 ▴',
  usage_completed: '已完成',
  usage_started: '用量待确认',
  usage_error: '调用失败',
  usage_not_applicable: '不适用',

  // Unread counters, members and invitations
  unread_count: '{count} 条未读',
  unread_accessibility: '{count} 条未读消息',
  invitation_pending: '待确认加入',
  pending_invitations_count: '{count} 个待确认合伙圈邀请',
  invitation_reminder: '{count} 个合伙圈邀请待确认',
  invitation_expiry: '请在 {hours} 小时内确认，过期后将不再收到更新',
  invitations_heading: '待确认邀请',
  invitations_empty: '暂无待确认邀请',
  invite: '邀请对方加入讨论',
  invite_sent: '邀请已提交',
  invite_sent_notice: '对方确认后才会加入这个圈子。',
  invite_preview_notice: '确认加入后可以阅读圈内历史并发言。',
  join: '确认加入',
  join_notice: '确认加入后才成为成员。',
  decline: '暂不加入',
  candidate_invited: '已邀请，等待对方确认',
  circles_recruiting: '{count}个合伙圈正在招募中',
  members_count: '{count} 位成员',
  members_joined: '已加入 · {count} 人',
  members_pending: '待确认 · {count} 人',
  avatar_accessibility: '{name}的头像',
  pending_avatar_accessibility: '{name}的头像，邀请待确认',

  // Circle states, kinds and the panel's name
  draft: '待核对',
  active: '匹配中',
  paused: '已暂停',
  closed: '已关闭',
  draft_description: '待核对初稿',
  offer: '提供',
  need: '需要',
  title: '小AI',
  subtitle: '聊清提供与需求，发现合作可能',

  // Panel frame and drawer
  handle_label: '小AI›',
  handle_accessibility: '向右拖动或点击打开AI',
  drawer_icon: '☰',
  drawer_title: '我的合作空间',
  drawer_close: '关闭侧栏',
  main_chat: '✦ 与AI对话',
  collapse: '收起',
  refresh: '刷新',
  back: '‹ 返回',
  back_chat: '‹ 对话',
  ai_notice: '本界面含 AI 生成内容，请核实后使用',

  // Main conversation and reply suggestions
  send: '发送',
  cancel: '取消',
  conversation_empty: '聊聊你正在做的事，或者需要哪些合作帮助。',
  conversation_placeholder: '聊聊你正在做的事…',
  conversation_busy: 'AI正在整理，请稍候…',
  conversation_retry: '回复生成失败 · 重试原任务',
  older_messages: '查看更早消息',
  suggestion_busy: '正在拟回复…',
  suggestion_click_hint: '点击生成回复建议',
  suggestion_generate: '生成回复建议',
  suggestion_accessibility: '将AI建议填入输入框，不自动发送',
  suggestion_label: 'AI：{text}',
  suggestion_fill: 'AI：{text}　填入 ↙',
  fill_title: '填入AI建议',
  fill_confirm: '替换当前输入草稿？',
  fill: '填入',
  circle: '合伙圈',
  circle_subtitle: '{type}圈 · 合作空间',
  circle_header_title: '成员与群公告',
  circle_header_collapse: '收起 ▴',
  circle_header_expand: '展开 ▾',
  announcement_label: '群公告 · {type}',
  collapse_announcement: '收起 ▴',
  expand_announcement: '展开 ▾',
  owner_intro: '发起人介绍：{intro}',
  not_filled: '尚未填写',
  circle_content_label: '{type}内容',
  member: '成员',
  avatar_fallback: '伙',
  group_empty: '还没有消息，可以先介绍你的合作想法。',
  group_placeholder: '在合伙圈里聊聊…',
  draft_chat_notice: '核对圈子描述后启用，幕后助手将开始匹配。',
  cannot_send: '当前圈子不可发言',
  compose_title: '生成发言',
  compose_confirm: '生成完成后将替换当前输入草稿，是否继续？',
  generate: '生成',
  compose_button: '✦ 生成发言',
  compose_ready: '已生成草稿 · 点击填入',
  compose_busy: 'AI正在拟发言…',
  compose_retry: 'AI草稿生成失败 · 重试',
  draft_notice: 'AI只拟草稿，由你确认发送',
  leave_circle: '退出这个合伙圈',
  leave_title: '退出合伙圈',
  leave_confirm: '退出后将无法读取圈内消息或发言。',
  leave_accept: '确认退出',
  cooperation: '合作可能',
  match_notice: '系统合作推演，尚需双方确认',
  matching_busy: '正在为合伙圈寻找合作伙伴…',
  matching_failed: '本次匹配暂未完成，后台将重试',
  matching_notice: '后台持续寻找合作伙伴；暂未找到合适的人时会继续寻找',
  review_draft: '核对初稿并启用匹配',
  edit_circle: '修改圈子公告与状态',
  review_proposal: 'AI整理了圈子更新建议 · 核对',

  // Circle editor
  circle_editor_title: '核对圈子公告',
  circle_title_label: '标题',
  owner_intro_label: '对外显示的发起人介绍',
  conditions_label: '合作条件',
  condition_placeholder: '每项最多60字，最多3项',
  add_condition: '＋ 添加条件',
  remove_condition: '移除条件',
  activate_circle: '确认描述并启用匹配',
  save_circle: '保存公告',
  pause_circle: '暂停匹配与发言',
  close_circle: '结束这个圈子',
  close_title: '结束圈子',
  close_confirm: '停止新匹配和发言，并撤销尚未确认的邀请。历史消息保留。',
  resume_circle: '恢复圈子',

  // Sidebar and member portrait
  circles_heading: '你的提供与需求圈子',
  circles_empty: '提供与需求明确后，会在这里形成圈子初稿。',
  owned_heading: '自己发起',
  others_heading: '加入他人',
  joined_heading: '已加入的合伙圈',
  owned_empty: '目前暂时没有发起的合伙圈',
  joined_empty: '目前暂时没有加入他人的合伙圈',
  profile_title: '我的画像',
  profile_view: '查看AI对我的理解 ›',
  profile_expand: '展开画像 ▾',
  profile_collapse: '收起画像 ▴',
  profile_notice: '仅自己可见，不自动公开到合伙圈',
  profile_doing: '正在做什么',
  profile_offer: '愿意提供',
  profile_need: '当前需要',
  profile_background: '个人背景',
  profile_background_notice: '来自个人资料与对话 · 仅自己可见',
  profile_brief: '客服简报',
  profile_brief_notice: '来自客服简报 · 历史理解，欢迎补充或纠正',
  not_known: '待了解',
  edit_profile: '纠正我的画像',
  save_profile: '保存纠正',
} as const;

/**
 * Values for placeholders, by the name between the braces: { count: 3 } turns '{count} 条未读' into
 * '3 条未读'. Numbers are written as String gives them, without grouping or rounding.
 */
type Given = Record<string, string | number>;

/** Returns a text with its placeholders filled in. Braces inside a value stay unchanged. */
export function assistantText(config: AssistantUiConfig | null, key: string, params: Given = {}): string {
  // The service's set needn't be complete, since each missing key falls back to the default on its
  // own. The ?? operator matters: with || an empty text from the service would bring the default
  // back.
  const template = own(config?.texts, key) ?? own(DEFAULT_TEXTS, key) ?? '';
  // The template is scanned once, so braces that come in with a value aren't expanded. Because the
  // replacement is a function, a value with a dollar sign is inserted literally instead of being
  // read as a replacement pattern. A count of 0 is shown as 0; only a missing value leaves the
  // placeholder standing. Names with digits or capitals don't match the pattern and stay as they
  // are.
  return template.replace(/\{([a-z_]+)\}/g, (place, name: string) => String(own(params, name) ?? place));
}

/** Returns the text for an error code. */
export function errorText(code: string, config: AssistantUiConfig | null): string {
  // The code version_conflict, for example, becomes the key error_version_conflict.
  const key = `error_${code}`;
  // Both sources are asked, so the service can add a text for a code that has no default, such as
  // http_502. The comparison with undefined lets any text that exists count as known, whatever its
  // content.
  const known = own(config?.texts, key) !== undefined || own(DEFAULT_TEXTS, key) !== undefined;
  // The fallback is a key as well, not a fixed text, so the service can reword the general message
  // too.
  return assistantText(config, known ? key : 'error_default');
}

/**
 * Reads a key only if the record itself has it. A plain index would also find inherited members:
 * for the key toString it would return a function, and filling in the placeholders would then
 * throw. The record may be undefined, which is the case when no service texts are loaded. As a
 * const, this must be initialised before assistantText or errorText is first called.
 */
const own = <Value>(record: Readonly<Record<string, Value>> | undefined, key: string): Value | undefined =>
  record && Object.hasOwn(record, key) ? record[key] : undefined;

/**
 * A key has at most 80 characters: one lower-case letter and up to 79 letters, digits or
 * underscores. This is wider than the pattern for placeholder names, which excludes digits.
 */
const KEY = /^[a-z][a-z0-9_]{0,79}$/;

/** Returns the service's texts, or null if any of them is invalid. */
export function uiConfigView(raw: unknown): AssistantUiConfig | null {
  // The version must be the number 1; the text '1' is refused.
  if (!isRecord(raw) || raw.schema_version !== 1 || !isRecord(raw.texts)) return null;
  const texts = Object.entries(raw.texts);
  // Length counts UTF-16 units, so a Chinese character usually counts as one and most emoji as two
  // or more. Keys without a default are accepted. Placeholders aren't compared with those of the
  // default, so a misspelled one appears on the screen with its braces.
  const valid = texts.every(
    ([key, text]) => KEY.test(key) && typeof text === 'string' && text.length <= 2000,
  );
  // From 1 to 200 texts are accepted. An empty set is refused like an invalid one, and the caller
  // gets null in both cases.
  if (!valid || texts.length < 1 || texts.length > 200) return null;
  // Builds a new object from the known fields, so anything else in the raw value is left behind. A
  // revision that isn't a text doesn't refuse the set.
  return {
    schema_version: 1,
    revision: typeof raw.revision === 'string' ? raw.revision : '',
    texts: Object.fromEntries(texts) as Record<string, string>,
  };
}
