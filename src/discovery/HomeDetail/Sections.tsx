/*
 * Turns one member record into the cards of the page and leaves out optional parts for which the
 * record has no data. `Header` renders at once, while `Sections` returns null on its first pass
 * and fills in on the deferred one. Each keeps the state of its own overlay, the enlarged avatar
 * or the viewed pictures, so opening one doesn't re-render the other. Both are memoized and skip a
 * render of the page as long as `member` and `navigation` remain the same objects.
 */
import { memo, type ReactNode, useDeferredValue, useState } from 'react';
import { StyleSheet } from 'react-native';
import { getSocialList, type SocialRow } from '../../shell/commonUtils';
import type { Navigation } from '../../shell/navigation';
import type { MemberRecord } from '../../store/records/member';
import { CardType, ExperienceCard } from '../../ui/cards/ExperienceCard';
import { GroupsCard } from '../../ui/cards/GroupsCard';
import { InvestPreferenceCard } from '../../ui/cards/InvestPreferenceCard';
import { LatestMomentCard } from '../../ui/cards/LatestMomentCard';
import { NeedCard } from '../../ui/cards/NeedCard';
import { ProfileHeaderCard } from '../../ui/cards/ProfileHeaderCard';
import { SkillsCard } from '../../ui/cards/SkillsCard';
import { SocialListCard } from '../../ui/cards/SocialListCard';
import { PictureViewer, type Viewed } from '../../ui/pictures/PictureViewer';
import { Separator } from '../../ui/Separator';
import { AvatarPreviewModal } from './AvatarPreviewModal';
import { IdeasCard } from './IdeasCard';
import { openAccount } from './openAccount';
import { SimilarUsersCard } from './SimilarUsersCard';

interface SectionsProps {
  member: MemberRecord;
  navigation: Navigation;
}

/** The top of a member's page: picture, name and key facts. */
export const Header = memo(function Header({ member, navigation }: SectionsProps) {
  // The modal stays in the tree, and this flag only switches its visibility.
  const [preview, setPreview] = useState(false);
  return (
    <>
      <ProfileHeaderCard
        data={member}
        onAvatar={() => setPreview(true)}
        onVerification={() => navigation.navigate('VerificationDetail', { userId: member.id })}
      />
      <AvatarPreviewModal visible={preview} avatar={member.avatar} onPress={() => setPreview(false)} />
    </>
  );
});

/**
 * The separator belongs to the section below it, so an omitted section leaves no stray line, and
 * the first one is set off from the header.
 */
const Section = ({ children }: { children: ReactNode }) => (
  <>
    <Separator />
    {children}
  </>
);

/** The other sections of a member's page, from top to bottom. */
export const Sections = memo(function Sections({ member, navigation }: SectionsProps) {
  // Undefined means that the viewer is closed. This hook and `useDeferredValue` both stand before
  // the early return, because React needs the same hooks in the same order on each render.
  const [viewed, setViewed] = useState<Viewed>();
  // As a constant, `moment` keeps its narrowed type inside the callbacks, so `moment.images` needs
  // no second check there.
  const { id, latest_moment: moment } = member;
  // Shared by the two places where the card with the accounts can stand. `social_list_card_on_top`
  // picks exactly one of them: if set, the card comes first and gets a title, otherwise it follows
  // the clubs without one.
  const contacts = {
    list: getSocialList(member.social_network),
    onPress: (entry: SocialRow) => openAccount(entry, navigation),
  };
  // The first render draws only the header, because these sections take long.
  if (!useDeferredValue(true, false)) return null;
  // Skills and accounts appear for every member, the rest depends on the record. The conditions on
  // `length` use a ternary with null, because `&&` would yield 0 for an empty list, and React
  // Native can't render a bare number outside `Text`. Another member opens with `push`, so that
  // this page, which has the same screen name, stays beneath the new one.
  return (
    <>
      {member.social_list_card_on_top ? (
        <Section>
          <SocialListCard title="* 该用户置顶期间可直接查看联系方式" {...contacts} />
        </Section>
      ) : null}
      {member.ideas?.length ? (
        <Section>
          <IdeasCard data={member.ideas} onIdea={(ideaId) => navigation.push('IdeaDetail', { ideaId })} />
        </Section>
      ) : null}
      {member.job_descriptions?.map((need) => {
        // Registering and opening the list lead to the same page of the position, so one handler
        // serves both.
        const open = () => navigation.navigate('PositionDetail', { id: need.id });
        // The key has to be on `Section`, the outermost element that the mapping returns, and not
        // on the card inside.
        return (
          <Section key={need.id}>
            <NeedCard
              data={need}
              tailStyle={styles.need}
              noButton={member.friend_status === 'self'}
              onRegister={open}
              onList={open}
              onIdea={(ideaId) => navigation.navigate('IdeaDetail', { ideaId })}
            />
          </Section>
        );
      })}
      {member.invest_preference ? (
        <Section>
          <InvestPreferenceCard data={member.invest_preference} />
        </Section>
      ) : null}
      {moment ? (
        <Section>
          <LatestMomentCard
            title={member.moments_title}
            moment={moment}
            totalMoments={member.total_moments}
            navigation={navigation}
            onImageGridPress={(index) => setViewed({ images: moment.images, index, text: moment.text })}
            onRedirect={() => navigation.push('MomentList', { user_id: id })}
          />
        </Section>
      ) : null}
      <Section>
        <SkillsCard data={[member.skills, member.required_skills]} />
      </Section>
      {member.clubs?.length ? (
        <Section>
          <GroupsCard
            data={member.clubs}
            onPress={(groupId) => navigation.navigate('GroupDetail', { groupId, fromUserPage: true })}
          />
        </Section>
      ) : null}
      {member.social_list_card_on_top ? null : (
        <Section>
          <SocialListCard {...contacts} />
        </Section>
      )}
      {member.professional_experiences?.length ? (
        <Section>
          <ExperienceCard
            title="工作经历"
            data={member.professional_experiences}
            cardType={CardType.work}
            isEditMode={false}
          />
        </Section>
      ) : null}
      {member.educational_experiences?.length ? (
        <Section>
          <ExperienceCard
            title="教育经历"
            data={member.educational_experiences}
            cardType={CardType.edu}
            isEditMode={false}
          />
        </Section>
      ) : null}
      {member.other_users?.length ? (
        <Section>
          <SimilarUsersCard
            data={member.other_users}
            onPress={(userId) => navigation.push('HomeDetail', { userId })}
          />
        </Section>
      ) : null}
      <PictureViewer viewed={viewed} onClose={() => setViewed(undefined)} />
    </>
  );
});

const styles = StyleSheet.create({ need: { paddingHorizontal: 15 } });
