import type { SocialRow } from '../../shell/commonUtils/views';
import { themeConstants } from '../../theme';
import { memoRow } from '../memoRow';
import { StaticCell } from '../StaticCell';
import { SectionCard } from './SectionCard';
import { sectionStyles } from './sectionStyles';

interface SocialListCardProps {
  title?: string;
  list: readonly SocialRow[];
  /** The member's own accounts, which can be edited. */
  editMode?: boolean;
  onPress?: (entry: SocialRow) => void;
}

/** A member's contact details, such as WeChat and phone number. */
export const SocialListCard = memoRow(function SocialListCard(props: SocialListCardProps) {
  const { title = '联系方式', list, editMode, onPress } = props;
  return (
    <SectionCard title={title} tailStyle={sectionStyles.space}>
      {list.map((entry, index) => (
        <StaticCell
          key={entry.type}
          icon={entry.icon}
          title={entry.title}
          tail={entry.value ?? undefined}
          tailStyle={editMode && entry.value === '未填写' ? missing : undefined}
          hasAccessory={editMode || entry.action === 'copy' || entry.action === 'link'}
          hasBottomBorder={index < list.length - 1}
          staticCellStyle={row}
          onPress={() => onPress?.(entry)}
        />
      ))}
    </SectionCard>
  );
});

const missing = { color: themeConstants.MAIN_COLOR };
const row = { height: 44 };
