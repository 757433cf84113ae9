/*
 * Shows one need with its publisher, pictures, project and interested people. The outer component
 * gets the need from useOpportunity and draws the loading or error view until there is one;
 * Opportunity then draws the page and can rely on a need being present. Whether the viewer is the
 * publisher decides the rest: publishers can edit and open the lists of people, while others get a
 * button to show interest. The helpers at the end draw the repeated sections, terms and faces.
 */
import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import { getSkeletonImage } from '../../shell/commonUtils';
import { passes } from '../../shell/gate';
import { member } from '../../shell/member';
import type { ScreenProps } from '../../shell/navigation';
import { store, useAppSelector } from '../../shell/store';
import { useOnClose } from '../../shell/useOnce';
import type { JobDescriptionRecord, NeedInquirer } from '../../store/records/need';
import { palette, themeConstants } from '../../theme';
import { editNeed } from '../../ui/cards/editNeed';
import { needTags, needTitle } from '../../ui/cards/need';
import { SectionCard } from '../../ui/cards/SectionCard';
import { sectionStyles } from '../../ui/cards/sectionStyles';
import { TagsView, TagType } from '../../ui/cards/TagsView';
import { UserSummaryRow } from '../../ui/cards/UserSummaryRow';
import { FallbackImage } from '../../ui/FallbackImage';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { PictureGrid } from '../../ui/pictures/PictureGrid';
import { PictureViewer, type Viewed } from '../../ui/pictures/PictureViewer';
import { Separator } from '../../ui/Separator';
import { PositionIdeaCard } from './PositionIdeaCard';
import { useOpportunity } from './useOpportunity';

/** One opportunity. Its publisher can change it, others can show interest. */
export default function PositionDetail({ navigation, route }: ScreenProps<'PositionDetail'>) {
  const { params } = route;
  const { need, failed, load } = useOpportunity(params);
  useOnClose(params.callBack);
  // A need on screen outranks a failure: the error shows only while there is no need, and loading
  // means that neither has arrived.
  return (
    <LoadingErrorView
      loading={!need && !failed}
      loaded={!!need}
      error={!need && failed}
      coverless
      skeletonImage={getSkeletonImage('Idea')}
      onRetry={load}
    >
      {need ? <Opportunity need={need} navigation={navigation} /> : null}
    </LoadingErrorView>
  );
}

type OpportunityProps = Pick<ScreenProps<'PositionDetail'>, 'navigation'> & { need: JobDescriptionRecord };

function Opportunity({ need, navigation }: OpportunityProps) {
  // When a link opens the page at the start of the app, the member's profile may not have loaded yet.
  const me = useAppSelector(({ Profile }) => Profile.profile?.user?.id) ?? member.id;
  // The ids are compared as text because the profile's id can be a number while member.id can be a
  // string: 1 and "1" must match.
  const isOwner = String(need.user_id) === String(me);
  // Undefined keeps the picture viewer closed. A tap on a picture sets the images, the position
  // and the text together.
  const [viewed, setViewed] = useState<Viewed>();
  const { plain, reward, money } = needTags(need.tags);
  const { idea, images = [], inquiries } = need;
  const interested = inquiries?.data ?? [];
  // Both groups are filtered from the same inquiries, so a person who is serious and finalized
  // appears in each of them as well as in the full list.
  const talking = interested.filter(({ serious }) => serious);
  const agreed = interested.filter(({ finalized }) => finalized);

  const edit = () =>
    editNeed(navigation, need, () => {
      // Reads the store at the moment of the callback, since a value captured at render could be
      // out of date. The page closes only if the need deleted last is this one; after a mere
      // change it stays open.
      if (store.getState().Profile.deletedJDData?.id === need.id) navigation.goBack();
    });
  function showInterest() {
    // Stops here without a login token. The form is opened only when the gate lets the member
    // pass.
    if (!passes({ login: !!member.token }, navigation)) return;
    navigation.navigate('EventRegister', { form: need.form, jdId: need.id });
  }
  const openInterested = () => navigation.navigate('IdeaRegisterList', { jdId: need.id, isMain: true });
  // Opens the moments of everybody in serious talks by turning each user_id into a User entry. Its
  // section exists only when talking has entries, so the list is not empty.
  const openTalks = () =>
    navigation.push('MomentList', {
      momentables: talking.map(({ user_id }) => ({ type: 'User', id: user_id })),
      user_id: me,
    });

  // The button floats over the scroll view, so only visitors get the 92 points of space at the
  // bottom; publishers have no button. It is disabled when the need is not recruiting or when the
  // viewer is already among the interested. The first section of people depends on inquiries being
  // present, even with nobody in it, while the two narrower ones need at least one person.
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={!isOwner && styles.aboveButton}>
        <SectionCard
          title={needTitle(need)}
          isEditMode={isOwner}
          warningText={need.admin_comment}
          onPress={isOwner ? edit : undefined}
          tailStyle={sectionStyles.space}
        >
          <View style={styles.terms}>
            <TagsView tags={plain} tagType={TagType.ghost} tagsStyle={styles.tags} />
            <View style={styles.values}>
              {reward === undefined ? null : <Term title="回报方式" value={reward} />}
              {money === undefined ? null : <Term title="投入资金" value={money} />}
            </View>
          </View>
        </SectionCard>
        <Section title="发布者">
          <UserSummaryRow data={need} navigation={navigation} containerStyle={styles.publisher} />
        </Section>
        <Section title="机会描述">
          <Text style={styles.description}>{need.description}</Text>
          <PictureGrid
            images={images}
            onPress={(index) => setViewed({ images, index, text: need.description })}
          />
        </Section>
        {idea ? (
          <Section title="项目信息">
            <PositionIdeaCard
              data={idea}
              onPress={() => navigation.navigate('IdeaDetail', { ideaId: idea.id })}
            />
          </Section>
        ) : null}
        {inquiries ? (
          <Section title="感兴趣的人" onPress={isOwner ? openInterested : undefined}>
            <Faces people={interested} />
          </Section>
        ) : null}
        {talking.length ? (
          <Section title="深入交流中" onPress={isOwner ? openTalks : undefined}>
            <Faces people={talking} />
          </Section>
        ) : null}
        {agreed.length ? (
          <Section title="已达成合作">
            <Faces people={agreed} />
          </Section>
        ) : null}
      </ScrollView>
      {isOwner ? null : (
        <SubmitButton
          title="感兴趣"
          disabled={!need.recruiting || interested.some(({ user_id }) => String(user_id) === String(me))}
          style={styles.button}
          onPress={showInterest}
        />
      )}
      <PictureViewer viewed={viewed} onClose={() => setViewed(undefined)} />
    </View>
  );
}

interface SectionProps {
  title: string;
  /**
   * Makes the section tappable and adds the arrow. Without it the section is plain, which is how
   * visitors see the lists of people.
   */
  onPress?: () => void;
  children: ReactNode;
}

const Section = ({ title, onPress, children }: SectionProps) => (
  <>
    <Separator />
    <SectionCard
      title={title}
      onPress={onPress}
      rightTopElement={onPress ? <Text style={styles.more}>▶</Text> : null}
      tailStyle={sectionStyles.space}
    >
      {children}
    </SectionCard>
  </>
);

const Term = ({ title, value }: { title: string; value: string }) => (
  <View style={styles.term}>
    <Text style={styles.termTitle}>{title}</Text>
    <Text style={styles.termValue}>{value}</Text>
  </View>
);

/**
 * Uses user_id as the key, so a person may occur only once in people. The text for nobody can
 * appear only in the section of all interested people, as the other two are left out when empty.
 */
const Faces = ({ people }: { people: readonly NeedInquirer[] }) =>
  people.length ? (
    <View style={styles.faces}>
      {people.map(({ user_id, avatar }) => (
        <FallbackImage key={user_id} source={{ uri: avatar }} alt={noAvatar} style={styles.face} />
      ))}
    </View>
  ) : (
    <Text style={styles.nobody}>还没有人感兴趣</Text>
  );

/**
 * These constants must stand before the style sheet, which reads them as soon as the module is
 * evaluated. The components above use the styles only when they render.
 */
const { TEXT_FONT, SUBTITLE_FONT, MINITEXT_FONT, SMALLTITLE_FONT } = themeConstants;
const { TEXT_COLOR, ORANGE_COLOR, WHITE_COLOR } = themeConstants;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: WHITE_COLOR },
  aboveButton: { paddingBottom: 92 },
  terms: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: 15 },
  tags: { flexGrow: 1, flexShrink: 1, flexBasis: '50%' },
  /** Long terms wrap below the tags. */
  values: { maxWidth: '100%', marginLeft: 'auto', flexDirection: 'row', gap: 15 },
  term: { flexShrink: 1, alignItems: 'flex-end' },
  termTitle: { fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.inkSoft },
  termValue: {
    fontSize: SUBTITLE_FONT,
    lineHeight: 24,
    fontWeight: 'bold',
    textAlign: 'right',
    color: ORANGE_COLOR,
  },
  publisher: { paddingBottom: 0, borderBottomWidth: 0 },
  description: { fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  more: { fontSize: MINITEXT_FONT, lineHeight: 24, color: palette.arrow },
  faces: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  face: { width: 34, height: 34, borderRadius: 17 },
  nobody: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
  button: {
    position: 'absolute',
    bottom: 24,
    left: 0,
    right: 0,
    boxShadow: '0 4px 14px rgba(27, 42, 80, 0.2)',
  },
});
