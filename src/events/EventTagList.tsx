/*
 * Renders tags in wrapping rows, either as checkboxes that report a tap or as plain labels. The
 * component doesn't remember a choice: the parent holds the chosen names, can work out the next
 * ones with `toggled`, and passes them back in through `selectedTags`.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { themeConstants } from '../theme';
import { Touch } from '../ui/Touch';

/**
 * The name serves as the key of the rendered element and as the value of a choice, so names must
 * not repeat within one list.
 */
type Tag = string | { name: string; count: number };

interface EventTagListProps {
  tags?: readonly Tag[];
  /** Marks tags from reviews, which look different from those about facts. */
  reviewTag?: boolean;
  /** The chosen tags. Without this list no tag can be chosen. */
  selectedTags?: readonly string[];
  /**
   * Gets the bare name, without the count.
   */
  onPress?: (tag: string) => void;
  isCenter?: boolean;
  tagContainer?: StyleProp<ViewStyle>;
}

const nameOf = (tag: Tag) => (typeof tag === 'string' ? tag : tag.name);

/** Returns the chosen tags with this one removed, or added at the end. */
export const toggled = (chosen: readonly string[], tag: string) =>
  chosen.includes(tag) ? chosen.filter((other) => other !== tag) : [...chosen, tag];

/** Tags about a place, or from the reviews of an event. */
export function EventTagList(props: EventTagListProps) {
  const { tags, reviewTag, selectedTags, onPress, isCenter } = props;
  // Without tags nothing is drawn, not even the container with the caller's style.
  if (!tags?.length) return null;
  return (
    <View style={[styles.tags, isCenter && styles.centred, props.tagContainer]}>
      {tags.map((tag) => {
        const name = nameOf(tag);
        const chosen = selectedTags?.includes(name);
        // An empty array is truthy, so a list in which nothing is chosen yet still offers its
        // checkboxes. Only a missing one leads to the labels below.
        if (selectedTags) {
          return (
            <Touch
              key={name}
              role="checkbox"
              checked={chosen}
              hitSlop={5}
              style={[styles.choice, chosen && styles.chosen]}
              onPress={() => onPress?.(name)}
            >
              <Text style={[styles.choiceText, chosen && styles.chosenText]}>{name}</Text>
            </Touch>
          );
        }
        // A tag with the name “A” and a count of 3 reads “A 3”; the checkboxes above leave the
        // count out.
        return (
          <Text key={name} style={[styles.tag, reviewTag && styles.review]}>
            {typeof tag === 'string' ? tag : `${name} ${tag.count}`}
          </Text>
        );
      })}
    </View>
  );
}

const { BLUE_BACK_COLOR, MAIN_COLOR, SELECTABLE_BACK_COLOR, SMALLTITLE_FONT, WHITE_COLOR } = themeConstants;
/**
 * On iOS a text's background follows its rounded corners only with `overflow: 'hidden'`, which is
 * why `tag` sets it and `choice`, the style of a touch area, doesn't.
 */
const styles = StyleSheet.create({
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  centred: { justifyContent: 'center' },
  tag: {
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 2,
    overflow: 'hidden',
    fontSize: SMALLTITLE_FONT,
    lineHeight: 18,
    color: '#5c6173',
    backgroundColor: SELECTABLE_BACK_COLOR,
  },
  review: { color: MAIN_COLOR, backgroundColor: BLUE_BACK_COLOR },
  choice: {
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 16,
    backgroundColor: SELECTABLE_BACK_COLOR,
  },
  chosen: { backgroundColor: MAIN_COLOR },
  choiceText: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: '#5c6173' },
  chosenText: { color: WHITE_COLOR },
});
