/*
 * Stacks the sections of a project's page, from the pictures down to the comment entry, and
 * connects their presses to navigation. The info section is drawn at once; the rest waits for
 * `whole`, and optional sections appear only when the record has their data. Banner pictures and
 * the pictures of a note share one viewer: `showPicture` and `showNote` fill `viewed`, and closing
 * empties it.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { Navigation } from '../../shell/navigation';
import type { IdeaDetailRecord } from '../../store/records/idea';
import { NeedCard } from '../../ui/cards/NeedCard';
import { PartnerCard } from '../../ui/cards/PartnerCard';
import { SectionCard } from '../../ui/cards/SectionCard';
import { sectionStyles } from '../../ui/cards/sectionStyles';
import { CommentEntryCard } from '../../ui/comments/CommentEntryCard';
import { memoRow } from '../../ui/memoRow';
import { PictureViewer, type Viewed } from '../../ui/pictures/PictureViewer';
import { Separator } from '../../ui/Separator';
import { FundersGroupSection } from './FundersGroupSection';
import { IdeaBPSection } from './IdeaBPSection';
import { IdeaInfoSection } from './IdeaInfoSection';
import { LeanCampSection } from './LeanCampSection';
import { openApplicants, openFundersGroup, openFundingMoments, openPlan } from './openSections';

interface IdeaDetailHeaderProps {
  data: IdeaDetailRecord;
  /** False during the first render, which draws only what fits on the screen. */
  whole: boolean;
  /**
   * The publisher's page is opened with `push`, which adds a new page even when another profile is
   * already open below.
   */
  navigation: Navigation;
  onComment: () => void;
}

/**
 * The visitor page's settings that are the same for each project; the `url` with the project's id
 * is added on the press.
 */
const VISITORS = { title: '访客列表', noMoreTitle: '- 已显示全部访客 -', isPushTo: true };

/** The project's page above the comments. */
export const IdeaDetailHeader = memoRow(function IdeaDetailHeader(props: IdeaDetailHeaderProps) {
  const { data, navigation } = props;
  // `own` changes two sections: the needs are told to show no button, and only the owner gets a
  // press on the applicants.
  const { detail, lean_camp: camp, own_idea: own, publisher } = data;
  const { id, bp, funders_group: group } = detail;
  // A missing list counts as empty, so the section and its separator are left out together.
  const needs = data.job_descriptions ?? [];
  const [viewed, setViewed] = useState<Viewed>();

  function showPicture(picture: string) {
    // Empty entries go before the search, so the index fits the list the viewer gets: 'b' in ['',
    // 'a', 'b'] is at 1. A picture that isn't found gives -1, which becomes 0 and opens the first.
    const images = detail.images.filter(Boolean);
    setViewed({ images, index: Math.max(0, images.indexOf(picture)) });
  }
  // The index counts within the newest note's pictures, which are passed on unfiltered so that it
  // keeps its meaning. Without a note nothing opens.
  function showNote(index: number) {
    const note = group?.moments?.[0];
    if (note) setViewed({ images: note.images ?? [], index, text: note.text });
  }

  return (
    <>
      <Section>
        <IdeaInfoSection data={detail} onBanner={showPicture} />
      </Section>
      {props.whole ? (
        <>
          {camp ? (
            <Section>
              <LeanCampSection data={camp} />
            </Section>
          ) : null}
          {needs.length ? (
            <Section>
              {needs.map((need) => (
                <NeedCard
                  key={need.id}
                  data={need}
                  hideIdea
                  noButton={own}
                  tailStyle={styles.need}
                  onRegister={() => navigation.navigate('PositionDetail', need)}
                  onList={() => navigation.navigate('PositionDetail', { id: need.id })}
                />
              ))}
            </Section>
          ) : null}
          {bp ? (
            <Section>
              <IdeaBPSection
                data={bp}
                onBP={() => void openPlan(bp, navigation)}
                onVisitor={() =>
                  navigation.navigate('VisitorUser', {
                    adaptor: { ...VISITORS, url: `/ideas/${id}/bp_viewers` },
                  })
                }
              />
            </Section>
          ) : null}
          {group ? (
            <Section>
              <FundersGroupSection
                data={group}
                onApplicants={own ? () => openApplicants(group.id, navigation) : undefined}
                onFundersGroup={() => openFundersGroup(group, id, navigation)}
                onImageGridPress={showNote}
                onFundingMoments={() => openFundingMoments(detail, navigation)}
              />
            </Section>
          ) : null}
          {publisher ? (
            <Section>
              <SectionCard title="项目发布者" tailStyle={sectionStyles.space}>
                <PartnerCard
                  itemData={publisher}
                  itemStyle={styles.publisher}
                  onPress={() => navigation.push('HomeDetail', { userId: publisher.id })}
                />
              </SectionCard>
            </Section>
          ) : null}
          <CommentEntryCard avatar={data.current_user_avatar} onComment={props.onComment} />
        </>
      ) : null}
      <PictureViewer viewed={viewed} onClose={() => setViewed(undefined)} />
    </>
  );
});

/**
 * Keeps the separator with its content, so a section that is left out leaves no stray line behind.
 */
const Section = ({ children }: { children: ReactNode }) => (
  <>
    {children}
    <Separator />
  </>
);

const styles = StyleSheet.create({
  need: { paddingHorizontal: 15 },
  publisher: {
    borderRadius: 8,
    overflow: 'hidden',
    boxShadow: '0 0 0 1px #f0f2f6, 0 2px 8px rgba(31, 33, 38, 0.05)',
  },
});
