import { Text } from 'react-native';
import { themeConstants } from '../../theme';

/** After the title of a field that must be filled in; never alone on a line. */
export const RequiredStar = () => <Text style={red}>{'\u202f*'}</Text>;

const red = { color: themeConstants.RED_COLOR };
