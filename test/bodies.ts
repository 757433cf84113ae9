// Valid bodies of the forms for a project, a listing and an event.

export const ideaBody = {
  idea: {
    title: '新项目',
    cover: 'http://a/logo.png',
    city: '苏州',
    investment: '10万以下',
    team_members: '1-3人',
    partners_count: 2,
    description: '一件还没有人做好的事',
    recruit: false,
  },
};

/**
 * The amounts and `current_scale` are strings, whereas `start_year` is a number. The minimum of
 * 1000 lies below the maximum of 2000.
 */
export const recruitBody = {
  title: '新招募',
  slogan: '一起开第二家',
  vertical: '餐饮',
  sub_vertical: '咖啡茶饮',
  partner_geo: '全国',
  partner_model: '单店合作',
  partner_money_min: '1000',
  partner_money_max: '2000',
  product: '奶茶',
  customer: '街坊',
  current_scale: '3',
  start_year: 2020,
  hq_city: '杭州',
  highlights: '账本先给你看',
  licenses: ['http://a/1.png'],
  onepagers: ['http://a/2.png'],
};

/**
 * The year 2099 keeps the event in the future whenever the tests run, and it ends two hours after
 * its start.
 */
export const eventBody = {
  title: '看一家小厂',
  city: '苏州',
  max_ideas: 3,
  max_users: 10,
  start_at: '2099-01-02 09:30',
  end_at: '2099-01-02 11:30',
  description: '跟着一张订单走一圈',
  venue_features: ['白板'],
  venue_name: '车间',
  venue_address: '织梭路 6 号',
  venue_detail: [{ url: 'http://a/1.png', position: 0 }],
};
