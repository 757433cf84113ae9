import { Platform } from 'react-native';
import { appConstants } from '../appConstants';

/** The header by which the service knows the app and the device. */
export const userAgent: Record<string, string> = {
  'User-Agent': `Kinmora/${appConstants.APP_VERSION} (${Platform.OS};${Platform.Version})`,
};
