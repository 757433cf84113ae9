import { StyleSheet } from 'react-native';

/** The space around the content of a section. */
export const sectionStyles = StyleSheet.create({
  space: { paddingHorizontal: 15, paddingVertical: 20 },
});
