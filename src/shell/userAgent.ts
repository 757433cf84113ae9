import { Platform } from 'react-native';
import { appConstants } from '../appConstants';

/** The header that identifies the app and the device to the service. */
export const userAgent: Record<string, string> = {
  'User-Agent': `Kinmora/${appConstants.APP_VERSION} (${Platform.OS};${Platform.Version})`,
};
