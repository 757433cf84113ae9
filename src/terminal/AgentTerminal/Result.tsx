/*
 * Draws one project result as a card that opens its detail page. The kind of resource selects the
 * icon and the wording, and canOpenDetail decides whether the card can be pressed. A press is
 * passed on to openResult together with the terminal.
 */
import { StyleSheet, Text, View } from 'react-native';
import article from '../../image/result_article.png';
import briefcase from '../../image/result_briefcase.png';
import handshake from '../../image/result_handshake.png';
import people from '../../image/result_people.png';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { openResult } from './cardActions';
import { cardStyles } from './cardStyles';
import { HostRow } from './HostRow';
import { look } from './look';
import type { Terminal } from './terminal';
import type { ProjectResultCard, ResultResource } from './view/cards';

/**
 * The Record type makes the compiler demand an icon for each resource, including one added later.
 * The values are the numbers by which React Native refers to bundled images.
 */
const ICONS: Record<ResultResource, number> = {
  projects: briefcase,
  ideas: handshake,
  groups: people,
  weekly: article,
  blog: article,
};

/** Returns the card's name for a screen reader, and the text of the link at its end. */
function wordsOf({ resource, title, kindLabel }: ProjectResultCard) {
  // The label names the title, because the hint alone would sound the same on cards of one kind.
  // Groups and articles have fixed wording.
  if (resource === 'groups') return { label: `查看${title}的成员与报名`, hint: '查看成员与报名 ›' };
  if (resource === 'weekly' || resource === 'blog')
    return { label: `阅读${title}的博客文章`, hint: '阅读全文 ›' };
  // Projects and ideas arrive here and are told apart by their kindLabel.
  return { label: `查看${title}的${kindLabel}详情`, hint: `查看${kindLabel}详情 ›` };
}

export function Result({ terminal, result }: { terminal: Terminal; result: ProjectResultCard }) {
  const { label, hint } = wordsOf(result);
  const { canOpenDetail, metadata } = result;
  // A card without a detail page is still drawn in full, but it is disabled and a soft note
  // replaces the link text. The metadata line is left out when the list is empty, so that it
  // leaves no blank line above the subtitle.
  return (
    <HostRow>
      <Touch
        role="link"
        label={label}
        disabled={!canOpenDetail}
        style={cardStyles.card}
        onPress={() => openResult(terminal, result)}
      >
        <View style={cardStyles.head}>
          <View style={styles.sign}>
            <Picture source={ICONS[result.resource]} label="" style={styles.icon} />
          </View>
          <View style={cardStyles.names}>
            <Text style={styles.kind}>{result.kindLabel}</Text>
            <Text numberOfLines={2} style={cardStyles.title}>
              {result.title}
            </Text>
          </View>
        </View>
        <View>
          {metadata.length ? <Text style={cardStyles.soft}>{metadata.join(' · ')}</Text> : null}
          <Text style={cardStyles.text}>{result.subtitle}</Text>
        </View>
        <Text style={canOpenDetail ? cardStyles.link : cardStyles.soft}>
          {canOpenDetail ? hint : '详情页暂不可用'}
        </Text>
      </Touch>
    </HostRow>
  );
}

const styles = StyleSheet.create({
  sign: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: '#F3ECFF',
  },
  icon: { width: 24, height: 24 },
  kind: { fontSize: 12, lineHeight: 17, fontWeight: '600', color: look.ACCENT_DEEP },
});
