/*
 * Draws a member's record as a column of cards and connects their links to the pages that edit
 * each part. Nothing here changes the record or keeps state: `Sections` passes parts of it to the
 * cards, and a tap only navigates, with the entry or type concerned in the route's params. The
 * investor's preferences and the groups are left out if there are none. The other sections stay
 * even when empty, because the member adds the first entry from there.
 */
import { memo, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import plus from '../../image/small_plus.png';
import { getSocialList } from '../../shell/commonUtils';
import type { Navigation } from '../../shell/navigation';
import type { MemberRecord } from '../../store/records/member';
import type { JobDescriptionRecord } from '../../store/records/need';
import { themeConstants } from '../../theme';
import { CardType, ExperienceCard } from '../../ui/cards/ExperienceCard';
import { editNeed } from '../../ui/cards/editNeed';
import { GroupsCard } from '../../ui/cards/GroupsCard';
import { InvestPreferenceCard } from '../../ui/cards/InvestPreferenceCard';
import { NeedCard } from '../../ui/cards/NeedCard';
import { ProfileHeaderCard } from '../../ui/cards/ProfileHeaderCard';
import { SectionCard } from '../../ui/cards/SectionCard';
import { SkillsCard } from '../../ui/cards/SkillsCard';
import { SocialListCard } from '../../ui/cards/SocialListCard';
import { Picture } from '../../ui/Picture';
import { Separator } from '../../ui/Separator';
import { Touch } from '../../ui/Touch';

interface SectionsProps {
  /**
   * `memo` compares this by reference. A changed record has to arrive as a new object, because
   * changes made inside the old one wouldn't be drawn.
   */
  member: MemberRecord;
  navigation: Navigation;
}

/**
 * Draws the separator above its content. An optional part must therefore be left out together with
 * its `Section`, or a separator with nothing below it would remain.
 */
const Section = ({ children }: { children: ReactNode }) => (
  <>
    <Separator />
    {children}
  </>
);

/** The sections of the member's own page. Each leads to its editor. */
export const Sections = memo(function Sections({ member, navigation }: SectionsProps) {
  const editBaseInfo = () => navigation.navigate('EditBaseInfo', { baseInfo: member });
  // For work and education, `onAdd` opens the editor without `exp`, which makes it create an
  // entry, while `onEdit` passes the entry to be changed. The groups are checked with a ternary
  // because `&&` would give the number 0 for an empty list, and React Native can't draw a number
  // outside a text. Lists that the record lacks are replaced by empty ones.
  return (
    <>
      <ProfileHeaderCard
        isEditMode
        data={member}
        onAvatar={editBaseInfo}
        onEdit={editBaseInfo}
        onVerification={() => navigation.navigate('VerificationDetail', { userId: member.id })}
        onJobVer={() => navigation.navigate('VerificationList')}
      />
      <Section>
        <Needs needs={member.job_descriptions ?? []} navigation={navigation} />
      </Section>
      {member.invest_preference ? (
        <Section>
          <InvestPreferenceCard data={member.invest_preference} />
        </Section>
      ) : null}
      <Section>
        <SkillsCard
          isEditMode
          data={[member.skills, member.required_skills]}
          onEdit={() => navigation.navigate('EditTag')}
        />
      </Section>
      {member.clubs?.length ? (
        <Section>
          <GroupsCard
            data={member.clubs}
            onPress={(groupId) => navigation.navigate('GroupDetail', { groupId, fromUserPage: true })}
          />
        </Section>
      ) : null}
      <Section>
        <SocialListCard
          editMode
          list={getSocialList(member.social_network ?? {}, true)}
          onPress={({ type }) => navigation.navigate('EditSocial', { type })}
        />
      </Section>
      <Section>
        <ExperienceCard
          title="工作经历"
          data={member.professional_experiences ?? []}
          cardType={CardType.work}
          onAdd={() => navigation.navigate('AddEditRole')}
          onEdit={(exp) => navigation.navigate('AddEditRole', { exp })}
        />
      </Section>
      <Section>
        <ExperienceCard
          title="教育经历"
          data={member.educational_experiences ?? []}
          cardType={CardType.edu}
          onAdd={() => navigation.navigate('AddEditEdu')}
          onEdit={(exp) => navigation.navigate('AddEditEdu', { exp })}
        />
      </Section>
    </>
  );
});

/** What the member is looking for or offers. */
function Needs({ needs, navigation }: { needs: JobDescriptionRecord[]; navigation: Navigation }) {
  // Used by both branches: inside a titled card if there are no needs, otherwise below the last
  // need.
  const add = <AddNeedButton onPress={() => navigation.navigate('SelectComposeType', { type: 'jd' })} />;
  if (!needs.length) {
    return (
      <SectionCard title="合伙需求" tailStyle={styles.empty}>
        {add}
      </SectionCard>
    );
  }
  // Separators go only between needs, so three needs get two. The one above the first comes from
  // the surrounding `Section`. In `tailStyle`, `belowMark` adds its top padding only while the
  // need is recruiting; React Native ignores a false value in a list of styles.
  return (
    <>
      {needs.map((need, index) => (
        <View key={need.id}>
          {index > 0 ? <Separator /> : null}
          <NeedCard
            isEditMode
            data={need}
            tailStyle={[styles.need, need.recruiting && styles.belowMark]}
            onEdit={() => editNeed(navigation, need)}
            onIdea={(ideaId) => navigation.navigate('IdeaDetail', { ideaId })}
          />
        </View>
      ))}
      <View style={styles.last}>{add}</View>
    </>
  );
}

const AddNeedButton = ({ onPress }: { onPress: () => void }) => (
  <Touch style={styles.add} onPress={onPress}>
    <Picture source={plus} />
    <Text style={styles.addText}>添加合伙需求</Text>
  </Touch>
);

/**
 * `empty` and `last` place the same button: `empty` adds space below the card's title, while
 * `last` has none at the top because a need comes before it.
 */
const styles = StyleSheet.create({
  need: { paddingHorizontal: 15 },
  /** Keeps the edit link below the badge in the corner. */
  belowMark: { paddingTop: 28 },
  empty: { paddingHorizontal: 15, paddingTop: 20, paddingBottom: 25 },
  last: { paddingHorizontal: 15, paddingBottom: 25 },
  add: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: '#bbd0fa',
    borderRadius: 5,
  },
  addText: {
    fontSize: themeConstants.SUNTEXT_FONT,
    lineHeight: 20,
    color: themeConstants.MAIN_COLOR,
  },
});
