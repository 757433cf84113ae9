/*
 * Shows a list of tags that wrap onto further lines. Each entry is first brought into one shape, a
 * name with an optional colour, and then styled in layers: the basic tag, the filled or outlined
 * look, the caller's style and at last the entry's own colour.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { themeConstants } from '../../theme';

export const TagType = { normal: 0, ghost: 1 } as const;

/** The colour of a record has priority over all styles. */
export type Tag = string | { name: string; color?: string };

interface TagsViewProps {
  /** Missing entries are shown as empty tags. */
  tags?: readonly (Tag | null | undefined)[] | null;
  /**
   * Without it, tags are filled.
   */
  tagType?: (typeof TagType)[keyof typeof TagType];
  tagsStyle?: StyleProp<ViewStyle>;
  tagStyle?: StyleProp<TextStyle>;
}

/** Skills, needs or facts as filled or outlined tags. */
export function TagsView({ tags, tagType = TagType.normal, tagsStyle, tagStyle }: TagsViewProps) {
  // Returning null for a missing or empty list also avoids an empty container, which could still
  // take up room through `tagsStyle`.
  if (!tags?.length) return null;
  const look = tagType === TagType.ghost ? styles.ghost : styles.normal;
  return (
    <View style={[styles.tags, tagsStyle]}>
      {tags.map((tag, index) => {
        // 'abc' becomes a name without a colour, an object is used as it is, and null or undefined
        // gets an empty name.
        const { name, color = undefined } = typeof tag === 'string' ? { name: tag } : (tag ?? { name: '' });
        return (
          <Text
            // biome-ignore lint/suspicious/noArrayIndexKey: tags have no identity and may repeat
            key={index}
            numberOfLines={1}
            style={[styles.tag, look, tagStyle, color !== undefined && { color, borderColor: color }]}
          >
            {name}
          </Text>
        );
      })}
    </View>
  );
}

/**
 * `normal` has no border, so there an entry's colour changes just the text, while with `ghost` it
 * changes the outline too.
 */
const styles = StyleSheet.create({
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tag: {
    maxWidth: '100%',
    paddingHorizontal: 10,
    paddingVertical: 4,
    fontSize: themeConstants.SMALLTITLE_FONT,
    lineHeight: 18,
  },
  normal: {
    borderRadius: 2,
    color: themeConstants.ASSIST_COLOR,
    backgroundColor: themeConstants.TAG_BACK_COLOR,
    overflow: 'hidden',
  },
  ghost: {
    borderWidth: 0.8,
    borderColor: themeConstants.MAIN_COLOR,
    color: themeConstants.MAIN_COLOR,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
});
