import { Text } from 'react-native';
import { themeConstants } from '../../theme';

/** Marks a required field. The narrow non-breaking space keeps the star on the same line as the title. */
export const RequiredStar = () => <Text style={red}>{'\u202f*'}</Text>;

const red = { color: themeConstants.RED_COLOR };
