/*
 * Lets the member choose a gender with two radio buttons. The parent holds the choice: it passes
 * gender in and has to apply what onChange reports, or the marked button doesn't change.
 */
import { StyleSheet, Text, View } from 'react-native';
import { palette, themeConstants } from '../theme';
import { Touch } from '../ui/Touch';
import type { BaseProfile } from './baseProfile';

/**
 * Derived from the profile's type, so the compiler notices when the values here no longer fit it.
 */
type Gender = BaseProfile['gender'];

const genders: [Gender, string][] = [
  [0, '先生'],
  [1, '女士'],
];

export const GenderChoice = (props: { gender: Gender; onChange: (gender: Gender) => void }) => (
  <View style={styles.choice} role="radiogroup" aria-label="性别">
    {genders.map(([gender, title]) => {
      // Compared strictly, because 0 is a real choice and would fail a test for truthiness.
      const checked = gender === props.gender;
      return (
        <Touch
          key={gender}
          role="radio"
          checked={checked}
          hitSlop={reach}
          style={[styles.gender, checked && styles.chosen]}
          onPress={() => props.onChange(gender)}
        >
          <Text maxFontSizeMultiplier={1.3} style={[styles.title, checked && styles.chosenTitle]}>
            {title}
          </Text>
        </Touch>
      );
    })}
  </View>
);

/**
 * Enlarges the touch area without changing the layout: 8 + 28 + 8 gives a height of 44.
 */
const reach = { top: 8, bottom: 8 };

const styles = StyleSheet.create({
  choice: { flexDirection: 'row', gap: 8, marginLeft: 8 },
  gender: {
    width: 48,
    height: 28,
    borderRadius: 3,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.unchosen,
  },
  chosen: { backgroundColor: themeConstants.MAIN_COLOR },
  title: { fontSize: 13, lineHeight: 18, color: palette.inkSoft },
  chosenTitle: { color: themeConstants.WHITE_COLOR },
});
