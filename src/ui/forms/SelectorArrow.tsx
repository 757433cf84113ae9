import { StyleSheet } from 'react-native';
import arrow from '../../image/cell_acc.png';
import { Picture } from '../Picture';

/** The arrow on a cell that opens a choice. */
export const SelectorArrow = () => <Picture source={arrow} style={styles.arrow} />;

const styles = StyleSheet.create({ arrow: { width: 7, height: 18, marginLeft: 8 } });
