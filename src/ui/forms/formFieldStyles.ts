import { StyleSheet } from 'react-native';
import { CELL } from './gridOrder';

/** Styles that all form fields use. */
export const formFieldStyles = StyleSheet.create({
  field: { width: '100%', marginTop: 18 },
  tile: { width: CELL, height: CELL },
  tileFrame: { alignSelf: 'flex-start', marginTop: 10 },
});
