/*
 * Draws the Markdown text of a reply as React Native text and views. The plan made from the text
 * and the marked spans gives a flat token list, which is nested into a tree, and a map from tokens
 * to text segments. Block walks the tree down to the inline tokens, where Inline takes over and
 * looks up text tokens in the map. The lookup goes by object identity, so the tree and the map
 * must come from the same plan. A segment with a span becomes a Passage that can be pressed, and
 * spans the plan couldn't place are drawn as quotes below the reply.
 */
import type { Token } from 'markdown-it';
import { type ReactNode, useMemo } from 'react';
import {
  type GestureResponderEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
} from 'react-native';
import { openURL } from '../../platform/links';
import { pressKey } from '../../platform/pressKey';
import type { ReactionSpan } from '../../store/records/groupAgent';
import { look } from './look';
import { buildReactionMarkdownPlan, type Segment, segmentsByToken } from './markdownPlan';
import { parser } from './words';

/**
 * The least width of a table column. Four columns need 4 × 165 = 660, so on a tableWidth of 332
 * the table scrolls sideways.
 */
const COLUMN = 165;

interface MarkdownProps {
  text: string;
  spans: readonly ReactionSpan[];
  /** Returns the icon of the member's vote on a passage. */
  iconOf: (span: ReactionSpan) => string | undefined;
  onPressSpan: (span: ReactionSpan, event: GestureResponderEvent) => void;
  /** Size, line height and colour of the plain text. */
  style: { fontSize: number; lineHeight: number };
  selectable: boolean;
  /** The minimum width of a table. */
  tableWidth: number;
}

interface Node {
  /** Its index among its siblings. */
  key: string;
  /**
   * The parser's own object and not a copy, because it is the key into the segments map.
   */
  token: Token;
  children: Node[];
}

/** Nests the tokens, which the parser returns as a flat list of openings and closings. */
function treeOf(tokens: readonly Token[]): Node[] {
  const root: Node[] = [];
  // A stack of child lists, of which the last receives the next token. An opening token pushes its
  // list and the matching closing token pops it.
  const open = [root];
  for (const token of tokens) {
    // A closing token gets no node, so the drawing code needs cases for opening and single tokens
    // only.
    if (token.nesting < 0) {
      open.pop();
      continue;
    }
    // Falls back on the root if surplus closing tokens have emptied the stack.
    const siblings = open.at(-1) ?? root;
    // An inline token carries its own flat list of openings and closings, which is nested the same
    // way.
    const children = token.children ? treeOf(token.children) : [];
    const node = { key: String(siblings.length), token, children };
    siblings.push(node);
    // Pushes the very array the node holds, so tokens added to it later become the node's
    // children.
    if (token.nesting > 0) open.push(node.children);
  }
  return root;
}

/** Draws a reply as native text. Passages that the host has marked can be pressed. Pictures are left out. */
export function Markdown({ text, spans, ...drawing }: MarkdownProps) {
  // Parses again only when the text or the spans array changes. The array is compared by identity,
  // so a new array with equal spans also causes a new parse.
  const { nodes, segments, unplaced } = useMemo(() => {
    const plan = buildReactionMarkdownPlan(text, spans, parser);
    return {
      nodes: treeOf(plan.tokens),
      segments: segmentsByToken(plan.tokens, plan.ranges),
      unplaced: plan.unplaced,
    };
  }, [text, spans]);
  const { style } = drawing;
  return (
    <View style={styles.reply}>
      {nodes.map((node) => (
        <Block key={node.key} node={node} segments={segments} {...drawing} />
      ))}
      {unplaced.map((span) => (
        <Text key={span.id} style={[styles.text, style]}>
          <Passage segment={{ text: span.quote, span, endOfSpan: true }} {...drawing} />
        </Text>
      ))}
    </View>
  );
}

interface DrawingProps extends Omit<MarkdownProps, 'text' | 'spans'> {
  /**
   * A text token without an entry here draws nothing.
   */
  segments: Map<Token, Segment[]>;
}

function Block({ node, ...drawing }: DrawingProps & { node: Node }): ReactNode {
  const { token, children } = node;
  const { style, tableWidth } = drawing;
  // The overrides in `own` are spread last, so they win over the inherited props and reach the
  // whole subtree. This is how a heading passes its larger font down to its text.
  const inside = (own: Partial<DrawingProps> = {}) =>
    children.map((child) => <Block key={child.key} node={child} {...drawing} {...own} />);
  switch (token.type) {
    // One Text holds the whole run, so that its nested pieces wrap together like words of one
    // paragraph.
    case 'inline':
      return (
        <Text selectable={drawing.selectable} style={[styles.text, style]}>
          <Inline nodes={children} {...drawing} />
        </Text>
      );
    case 'heading_open': {
      // An h1 gets 7 - 2 = 5 more, an h2 3 and an h3 1. From h4 on the result would be negative,
      // so it is held at 0 and the heading is merely bold. An h1 in a 16/24 style becomes 21/31.
      const larger = Math.max(0, 7 - 2 * Number(token.tag.slice(1)));
      const size = { fontSize: style.fontSize + larger, lineHeight: style.lineHeight + larger + 2 };
      return (
        <View role="heading" aria-level={3}>
          {inside({ style: { ...style, ...size, ...styles.bold } })}
        </View>
      );
    }
    case 'bullet_list_open':
    case 'ordered_list_open': {
      // A list can begin at another number: with a start of 3, the second item is marked 3 + 1 =
      // 4. Bullet lists ignore the value.
      const first = Number(token.attrGet('start') ?? 1);
      return (
        <View style={styles.list}>
          {children.map((item, index) => (
            <View key={item.key} style={styles.item}>
              <Text style={[styles.text, style, styles.marker]}>
                {token.type === 'ordered_list_open' ? `${first + index}.` : '•'}
              </Text>
              <View style={styles.itemBody}>
                {item.children.map((child) => (
                  <Block key={child.key} node={child} {...drawing} />
                ))}
              </View>
            </View>
          ))}
        </View>
      );
    }
    case 'blockquote_open':
      return <View style={styles.quote}>{inside()}</View>;
    // The content of a code block ends with a line break, which would show as an empty last line
    // if it weren't trimmed.
    case 'fence':
    case 'code_block':
      return (
        <Text selectable style={[styles.text, style, styles.code, styles.codeBlock]}>
          {token.content.trimEnd()}
        </Text>
      );
    case 'hr':
      return <View style={styles.rule} />;
    case 'table_open': {
      // Counts the cells of the first row, by way of table, head and row. `||` also turns a count
      // of 0 into 2.
      const columns = children[0]?.children[0]?.children.length || 2;
      return (
        <ScrollView horizontal style={{ maxWidth: tableWidth }}>
          <View style={[styles.table, { width: Math.max(tableWidth, COLUMN * columns) }]}>{inside()}</View>
        </ScrollView>
      );
    }
    case 'tr_open':
      return <View style={styles.row}>{inside()}</View>;
    case 'th_open':
    case 'td_open':
      return (
        <View style={styles.cell}>
          {inside(token.type === 'th_open' ? { style: { ...style, ...styles.bold } } : {})}
        </View>
      );
    // Paragraphs, table heads and table bodies end up here, as do types without a case of their
    // own. A token without children leaves an empty view.
    default:
      return <View>{inside()}</View>;
  }
}

/**
 * Types missing here get no style of their own. Nested marks add up, since an inner Text inherits
 * the style of the outer one.
 */
const MARKS: Record<string, StyleProp<TextStyle>> = {
  strong_open: { fontWeight: 'bold' },
  em_open: { fontStyle: 'italic' },
  s_open: { textDecorationLine: 'line-through' },
};

function Inline({ nodes, ...drawing }: DrawingProps & { nodes: Node[] }): ReactNode {
  return nodes.map(({ key, token, children }) => {
    switch (token.type) {
      case 'text':
        return drawing.segments
          .get(token)
          ?.map((segment) =>
            segment.span ? (
              <Passage key={`${key} ${segment.text}`} segment={segment} {...drawing} />
            ) : (
              segment.text.replaceAll('\u2028', '\n')
            ),
          );
      // Both kinds of break start a new line, unlike in HTML, where a soft break shows as a space.
      case 'softbreak':
      case 'hardbreak':
        return '\n';
      case 'code_inline':
        return (
          <Text key={key} style={styles.code}>
            {token.content}
          </Text>
        );
      case 'image':
        return null;
      case 'link_open': {
        // A failure to open the link is logged, so the rejected promise doesn't stay unhandled.
        const open = () => void openURL(token.attrGet('href') ?? '').catch(console.warn);
        return (
          <Text key={key} role="link" style={styles.link} onPress={open} {...pressKey(open)}>
            <Inline nodes={children} {...drawing} />
          </Text>
        );
      }
      default:
        return (
          <Text key={key} style={MARKS[token.type]}>
            <Inline nodes={children} {...drawing} />
          </Text>
        );
    }
  });
}

type PassageProps = Pick<MarkdownProps, 'iconOf' | 'onPressSpan'> & { segment: Segment };

function Passage({ segment: { text, span, endOfSpan }, iconOf, onPressSpan }: PassageProps) {
  // Plain segments are filtered out before in Inline, but the type still allows a missing span.
  if (!span) return text;
  const icon = iconOf(span);
  // Reports the whole span, even if this segment is just a piece of it. The icon likewise follows
  // only the piece flagged as the span's end, so a divided passage doesn't repeat it.
  const press = (event: GestureResponderEvent) => onPressSpan(span, event);
  return (
    <>
      <Text
        role="button"
        aria-label={`表达对这段话的态度：${span.quote}`}
        style={[styles.passage, icon ? styles.voted : undefined]}
        onPress={press}
        {...pressKey(press)}
      >
        {text.replaceAll('\u2028', '\n')}
      </Text>
      {icon && endOfSpan ? ` ${icon}` : null}
    </>
  );
}

const { ACCENT, INK, LILAC, LINE } = look;
const styles = StyleSheet.create({
  reply: { gap: 8 },
  text: { color: INK },
  bold: { fontWeight: 'bold' },
  list: { gap: 2 },
  item: { flexDirection: 'row' },
  marker: { minWidth: 14, paddingRight: 4, color: ACCENT },
  itemBody: { flex: 1, gap: 4 },
  quote: { paddingLeft: 12, borderLeftWidth: 3, borderLeftColor: '#D9C9F7', gap: 6 },
  code: { fontFamily: 'monospace', backgroundColor: '#F3EDE4' },
  codeBlock: { padding: 10, borderRadius: 6 },
  rule: { height: 1, backgroundColor: LINE },
  table: { borderWidth: 1, borderColor: LINE, borderRadius: 8, overflow: 'hidden' },
  row: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: LINE },
  cell: { flex: 1, padding: 8 },
  link: { color: ACCENT, textDecorationLine: 'underline' },
  passage: { textDecorationLine: 'underline', textDecorationColor: '#B79AF0' },
  voted: { color: ACCENT, backgroundColor: LILAC, textDecorationColor: ACCENT },
});
