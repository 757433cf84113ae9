/*
 * Copies the style props of a view to its Yoga node, from which the layout engine then computes
 * positions and sizes. The outer function runs once per Yoga instance and prepares an untouched
 * node and the tables of edges. The function it returns takes a node and a view, resets the node
 * and then applies the props that the view has. Props without a setter here have no effect on the
 * layout.
 */
import type { Config, Node, Yoga } from 'yoga-layout/load';
import type { View } from './views';

type Sides = 'Left' | 'Top' | 'Right' | 'Bottom' | 'Start' | 'End' | 'Horizontal' | 'Vertical';

/** Returns a function that sets the style of a view on its layout node. */
export function createDresser(yoga: Yoga, config: Config) {
  // This node is never dressed, so it keeps the defaults of the config and can serve to reset
  // other nodes.
  const blank = yoga.Node.create(config);
  const edges = {
    Left: yoga.EDGE_LEFT,
    Top: yoga.EDGE_TOP,
    Right: yoga.EDGE_RIGHT,
    Bottom: yoga.EDGE_BOTTOM,
    Start: yoga.EDGE_START,
    End: yoga.EDGE_END,
    Horizontal: yoga.EDGE_HORIZONTAL,
    Vertical: yoga.EDGE_VERTICAL,
  };
  const sides = Object.entries(edges) as [Sides, number][];
  // Position props are lower case and have no prefix, so they need their own way to the edges:
  // left leads to Left and then to EDGE_LEFT.
  const positions = {
    left: 'Left',
    top: 'Top',
    right: 'Right',
    bottom: 'Bottom',
    start: 'Start',
    end: 'End',
  };
  /** Returns Yoga's constant for a style value, such as ALIGN_FLEX_START. */
  const named = (kind: string, word: string) =>
    (yoga as unknown as Record<string, number>)[`${kind}_${word.replace('-', '_').toUpperCase()}`] as never;

  return function dress(node: Node, { type, props }: View) {
    // A node may still carry the style of an earlier version of its view. Without this reset, a
    // prop that the new version no longer has would stay in force.
    node.copyStyle(blank);
    // A scroll view gets this overflow without asking, so that its content may grow beyond it. The
    // props are spread last, so an overflow of its own wins.
    const style = type === 'RCTScrollView' ? { overflow: 'scroll', ...props } : props;
    // Skips only undefined and null. A zero is applied, so a marginTop of 0 still overrides a
    // margin of 16 on that edge.
    const set = <Value>(name: string, apply: (value: Value) => void) => {
      const value = style[name];
      if (value !== undefined && value !== null) apply(value);
    };
    set<number>('flex', (value) => node.setFlex(value));
    set<number>('flexGrow', (value) => node.setFlexGrow(value));
    set<number>('flexShrink', (value) => node.setFlexShrink(value));
    set<number>('flexBasis', (value) => node.setFlexBasis(value));
    set<number>('width', (value) => node.setWidth(value));
    set<number>('height', (value) => node.setHeight(value));
    set<number>('minWidth', (value) => node.setMinWidth(value));
    set<number>('minHeight', (value) => node.setMinHeight(value));
    set<number>('maxWidth', (value) => node.setMaxWidth(value));
    set<number>('maxHeight', (value) => node.setMaxHeight(value));
    set<number | string>('aspectRatio', (value) => node.setAspectRatio(Number(value)));
    // For the words, the prefix picks the group of constants: row-reverse becomes
    // FLEX_DIRECTION_ROW_REVERSE here, and flex-start becomes ALIGN_FLEX_START below. Only the
    // first hyphen is replaced.
    set<string>('flexDirection', (value) => node.setFlexDirection(named('FLEX_DIRECTION', value)));
    set<string>('flexWrap', (value) => node.setFlexWrap(named('WRAP', value)));
    set<string>('alignItems', (value) => node.setAlignItems(named('ALIGN', value)));
    set<string>('alignSelf', (value) => node.setAlignSelf(named('ALIGN', value)));
    set<string>('alignContent', (value) => node.setAlignContent(named('ALIGN', value)));
    set<string>('justifyContent', (value) => node.setJustifyContent(named('JUSTIFY', value)));
    set<string>('display', (value) => node.setDisplay(named('DISPLAY', value)));
    set<string>('overflow', (value) => node.setOverflow(named('OVERFLOW', value)));
    set<string>('position', (value) => node.setPositionType(named('POSITION_TYPE', value)));
    set<number>('gap', (value) => node.setGap(yoga.GUTTER_ALL, value));
    set<number>('rowGap', (value) => node.setGap(yoga.GUTTER_ROW, value));
    set<number>('columnGap', (value) => node.setGap(yoga.GUTTER_COLUMN, value));
    set<number>('margin', (value) => node.setMargin(yoga.EDGE_ALL, value));
    set<number>('padding', (value) => node.setPadding(yoga.EDGE_ALL, value));
    set<number>('borderWidth', (value) => node.setBorder(yoga.EDGE_ALL, value));
    set<number>('inset', (value) => node.setPosition(yoga.EDGE_ALL, value));
    // For Top, this reads marginTop, paddingTop and borderTopWidth. Yoga prefers such a value to
    // the one set for all edges.
    for (const [side, edge] of sides) {
      set<number>(`margin${side}`, (value) => node.setMargin(edge, value));
      set<number>(`padding${side}`, (value) => node.setPadding(edge, value));
      set<number>(`border${side}Width`, (value) => node.setBorder(edge, value));
    }
    for (const [name, side] of Object.entries(positions))
      set<number>(name, (value) => node.setPosition(edges[side as Sides], value));
  };
}
