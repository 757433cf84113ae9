/*
 * Lists the members as bordered partner cards in the given order and hands the id of the tapped
 * one to `onPress`. Unlike the cards of the first tab, these get no handlers for video, long press
 * or ignoring.
 */
import type { UserRecord } from '../../store/records/member';
import { PartnerCard } from '../../ui/cards/PartnerCard';
import { SectionCard } from '../../ui/cards/SectionCard';
import { memoRow } from '../../ui/memoRow';

interface SimilarUsersCardProps {
  data: readonly UserRecord[];
  onPress: (memberId: number) => void;
}

/** Members who were viewed by the same people as this one. */
export const SimilarUsersCard = memoRow(function SimilarUsersCard({ data, onPress }: SimilarUsersCardProps) {
  return (
    <SectionCard title="看了TA的还看了" tailStyle={{ paddingTop: 20 }} titleStyle={{ marginLeft: 15 }}>
      {data.map((member) => (
        <PartnerCard key={member.id} itemData={member} hasBorder onPress={() => onPress(member.id)} />
      ))}
    </SectionCard>
  );
});
