/** The titles of the tabs and of their first pages. */
export const tabTitles = {
  Home: '合伙人',
  Idea: '项目',
  VIPRoom: '机会',
  Connection: '交流',
  Profile: '我的',
};
