/*
 * Provides the building blocks of the tools' pages: cards, buttons, text fields and a row of
 * choices. None of them keeps a value of its own. Values come in as props and changes go out
 * through callbacks, so the caller has to store a new text or choice before it shows.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, TextInput, type TextInputProps, View } from 'react-native';
import { dragToScroll } from '../../platform/dragToScroll';
import { Touch } from '../../ui/Touch';
import { look } from '../AgentTerminal/look';

interface CardProps {
  title: string;
  /** Shown at the end of the title's line. */
  action?: ReactNode;
  children: ReactNode;
}

export const Card = ({ title, action, children }: CardProps) => (
  <View style={styles.card}>
    <View style={styles.head}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {action}
    </View>
    {children}
  </View>
);

interface ButtonProps {
  title: string;
  /**
   * Handed to Touch as its label, while title is the text that is drawn.
   */
  label: string;
  /** For a button that stops something. */
  stops?: boolean;
  /**
   * A light background with accent text instead of white text on the accent colour.
   */
  quiet?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/**
 * Later styles win, so a button with both quiet and stops has the red background but keeps the
 * accent text. Disabling only lowers the opacity and leaves the colour recognisable.
 */
export const Button = ({ title, label, stops, quiet, disabled, onPress }: ButtonProps) => (
  <Touch
    label={label}
    disabled={disabled}
    hitSlop={6}
    style={[styles.button, quiet && styles.quiet, stops && styles.stops, disabled && styles.resting]}
    onPress={onPress}
  >
    <Text style={[styles.buttonText, quiet && styles.quietText]}>{title}</Text>
  </Touch>
);

interface FieldProps extends Pick<TextInputProps, 'secureTextEntry' | 'placeholder' | 'inputMode'> {
  title: string;
  /**
   * Falls back to the title. Give one where the title alone doesn't tell fields apart.
   */
  label?: string;
  value: string;
  onChange: (text: string) => void;
}

/**
 * The value travels within input. The fixed settings come after that spread and therefore win.
 * They switch off capitals, correction and completion, which could change an address or a key
 * while it is typed.
 */
export const Field = ({ title, label = title, onChange, ...input }: FieldProps) => (
  <View style={styles.field}>
    <Text style={styles.caption}>{title}</Text>
    <TextInput
      {...input}
      aria-label={label}
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="off"
      placeholderTextColor="#828699"
      style={styles.input}
      onChangeText={onChange}
    />
  </View>
);

interface ChoicesProps {
  title: string;
  /**
   * Ids must be unique, since they serve as React keys and decide which card is marked. The label
   * goes to Touch; title and text are drawn.
   */
  items: readonly { id: string; label: string; title: string; text?: string }[];
  /**
   * With null, or an id that isn't among the items, no card is marked.
   */
  chosen: string | null;
  onChoose: (id: string) => void;
}

/** Cards in a row, of which one can be chosen. */
export const Choices = ({ title, items, chosen, onChoose }: ChoicesProps) => (
  <View style={styles.field}>
    <Text style={styles.caption}>{title}</Text>
    <ScrollView
      ref={dragToScroll}
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.row}
      contentContainerStyle={styles.choices}
    >
      {items.map(({ id, label, title: name, text }) => (
        <Touch
          key={id}
          label={label}
          selected={id === chosen}
          style={[styles.choice, id === chosen && styles.chosen]}
          onPress={() => onChoose(id)}
        >
          <Text style={[styles.name, id === chosen && styles.chosenName]}>{name}</Text>
          {text ? <Text style={styles.small}>{text}</Text> : null}
        </Touch>
      ))}
    </ScrollView>
  </View>
);

const { ACCENT, INK, LILAC, LINE, SOFT } = look;
export const texts = StyleSheet.create({
  body: { fontSize: 14, lineHeight: 21, color: INK },
  small: { fontSize: 12, lineHeight: 18, color: SOFT },
  bold: { fontSize: 14, lineHeight: 21, fontWeight: 'bold', color: INK },
  error: { fontSize: 13, lineHeight: 19, color: '#C93A2B' },
});

/**
 * The row's margin of -14 cancels the card's padding of 14, so choices scroll up to the card's
 * edges. The same 14 as inner padding keeps the first choice in line with its caption. Change
 * these three together.
 */
const styles = StyleSheet.create({
  ...texts,
  card: { padding: 14, gap: 10, borderRadius: 10, backgroundColor: '#ffffff' },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: { flex: 1, fontSize: 15, lineHeight: 21, fontWeight: 'bold', color: INK },
  button: {
    height: 34,
    paddingHorizontal: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
    backgroundColor: ACCENT,
  },
  quiet: { backgroundColor: LILAC },
  stops: { backgroundColor: '#D93636' },
  resting: { opacity: 0.45 },
  buttonText: { fontSize: 14, lineHeight: 20, fontWeight: 'bold', color: '#ffffff' },
  quietText: { color: ACCENT },
  field: { flexGrow: 1, flexShrink: 1, gap: 6 },
  caption: { fontSize: 13, lineHeight: 18, color: SOFT },
  input: {
    height: 44,
    paddingHorizontal: 12,
    borderRadius: 8,
    fontSize: 15,
    color: INK,
    backgroundColor: '#F4F5F7',
  },
  row: { flexGrow: 0, marginHorizontal: -14 },
  choices: { gap: 10, paddingHorizontal: 14 },
  choice: { width: 152, padding: 12, gap: 4, borderWidth: 1, borderColor: LINE, borderRadius: 10 },
  chosen: { borderColor: ACCENT, backgroundColor: '#F8F4FF' },
  name: { fontSize: 14, lineHeight: 20, fontWeight: 'bold', color: INK },
  chosenName: { color: ACCENT },
});
