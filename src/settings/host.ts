import Constants from 'expo-constants';
import type { Settings } from './index';

const { hostUri, scheme, extra } = Constants.expoConfig ?? {};

/** During development, the local service runs on the machine from which the phone has loaded the app. */
const machine = hostUri?.split(':')[0];

export const serviceHost: string = machine ? `http://${machine}:8080` : extra?.service;

/** Outside pages can open an installed app by its own address, but not an app inside Expo Go. */
export const overrides: Partial<Settings> = machine ? {} : { returnUrl: `${scheme}://return` };
