/*
 * Maps the name of each gallery section to a function that builds it from the sample records. Two
 * sections scroll through profile cards in their various modes, and the third shows the search bar
 * with its panel. The handlers passed here are all `nothing`, so pressing a control changes none
 * of this data. `need` and `work` are shared between cards, and variants are made by spreading
 * into a new object, never by changing the shared one.
 */
import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { getSocialList } from '../../shell/commonUtils/views';
import type { ExperienceRecord } from '../../store/records/member';
import type { JobDescriptionRecord } from '../../store/records/need';
import { CardType, ExperienceCard } from '../cards/ExperienceCard';
import { GroupsCard } from '../cards/GroupsCard';
import { InvestPreferenceCard } from '../cards/InvestPreferenceCard';
import { LatestMomentCard } from '../cards/LatestMomentCard';
import { NeedCard } from '../cards/NeedCard';
import { ProfileHeaderCard } from '../cards/ProfileHeaderCard';
import { SkillsCard } from '../cards/SkillsCard';
import { SocialListCard } from '../cards/SocialListCard';
import { sectionStyles } from '../cards/sectionStyles';
import { commonStyles } from '../commonStyles';
import { SearchHistoryPanel } from '../search/SearchHistoryPanel';
import { SearchNavigationBar } from '../search/SearchNavigationBar';
import { bareMember, face, long, longMember, member, nothing, picture } from './samples';

/**
 * Carries over whatever `longMember` has and isn't replaced here, such as its name and avatar.
 * `id` becomes 7, the need's own, so `user_id: 2` is what still points to the member.
 * `inquiries.total` is independent of the list: 128 are counted, but only five faces are given.
 */
const need: JobDescriptionRecord = {
  ...longMember,
  id: 7,
  type: 'hiring',
  user_id: 2,
  role: '销售合伙人',
  tags: ['全职', '可远程', '回报：股权+薪资', '出资：10万以下'].map((name) => ({ name })),
  description: long,
  inquiries: { total: 128, data: [1, 2, 3, 4, 5].map((id) => ({ user_id: id, avatar: face(id) })) },
  recruiting: true,
  can_enquire: true,
};
const work: ExperienceRecord = {
  id: 1,
  company: '云杉资本（上海）股权投资管理有限公司',
  title: '投资副总裁',
  responsibility: long,
  start_year: 2019,
  end_year: 0,
  verified: true,
};

/**
 * The values are functions, so a section's elements are created only when it is called; a name
 * without an entry gives `undefined`. In the own sections the order of the spreads matters:
 * `verified: false` replaces the value from `longMember`, while `verified_investor` stays true.
 * `map(face)` also passes the index, which `face` ignores, so the need gets the pictures 01 to 04.
 */
export const sections: Record<string, () => ReactNode> = {
  'Member sections': () => (
    <ScrollView style={commonStyles.scrollView}>
      <ProfileHeaderCard data={longMember} />
      <ProfileHeaderCard
        data={{ ...bareMember, name: member.name }}
        isEditMode
        onEdit={nothing}
        onJobVer={nothing}
      />
      <SkillsCard data={[longMember.skills ?? [], member.skills ?? []]} />
      <ExperienceCard title="工作经历" data={[work]} cardType={CardType.work} isEditMode={false} />
      <ExperienceCard
        title="工作经历"
        data={[work]}
        cardType={CardType.work}
        onEdit={nothing}
        onAdd={nothing}
      />
      <NeedCard data={need} tailStyle={sectionStyles.space} onRegister={nothing} onList={nothing} />
      <InvestPreferenceCard data={{ areas: ['先进制造', '消费'], range: ['100万-500万'] }} />
      <GroupsCard data={[{ id: 1, name: long, host: true, total_members: 120 }]} />
      <SocialListCard
        list={getSocialList({ wechat: { value: 'zhixia_lin', action: 'copy' }, website: { value: long } })}
      />
      <LatestMomentCard
        title="最新动态"
        totalMoments={12}
        newMoments
        moment={{ id: 1, month: 3, day: 12, text: long, images: [picture('photos/workshop')] }}
      />
    </ScrollView>
  ),
  'Own sections': () => (
    <ScrollView style={commonStyles.scrollView}>
      <ProfileHeaderCard
        data={{ ...longMember, is_vip: true, verified: false, flagging: { bio: long } }}
        isEditMode
        onEdit={nothing}
        onJobVer={nothing}
      />
      <SocialListCard
        editMode
        list={getSocialList({ wechat: { value: 'zhixia_lin', level: 'to_friend' } }, true)}
        onPress={nothing}
      />
      <NeedCard
        isEditMode
        data={{ ...need, countdown: 90, admin_comment: long, images: [1, 2, 3, 4].map(face) }}
        tailStyle={sectionStyles.space}
        onEdit={nothing}
      />
      <InvestPreferenceCard isEditMode data={{ areas: ['先进制造', '消费'] }} onEdit={nothing} />
      <SkillsCard isEditMode data={[[], member.skills]} onEdit={nothing} />
      <GroupsCard isEditMode data={[{ id: 1, name: '周四饭桌', host: false, total_members: 8 }]} />
      <ExperienceCard
        title="教育经历"
        data={[
          { id: 1, school: '临江理工大学', degree: '本科', start_year: 2012, end_year: 2016, rejected: true },
        ]}
        cardType={CardType.edu}
        onEdit={nothing}
        onAdd={nothing}
      />
    </ScrollView>
  ),
  // Uses a plain `View`, unlike the two scrolling sections. The sample text of over forty
  // characters is both the suggested search and one of the histories, between two short ones.
  Search: () => (
    <View style={commonStyles.container}>
      <SearchNavigationBar topSearch={long} onBack={nothing} onChange={nothing} onSubmit={nothing} />
      <SearchHistoryPanel
        histories={['苏州', long, '供应链']}
        hotSearch={['智能制造', '咖啡', '天使投资']}
        showInvestor
        onSearch={nothing}
        onDelete={nothing}
      />
    </View>
  ),
};
