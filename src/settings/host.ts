import Constants from 'expo-constants';
import type { Settings } from './index';

/** The local service runs on the same machine from which the phone has loaded the app. */
const machine = Constants.expoConfig?.hostUri?.split(':')[0];

export const serviceHost = machine ? `http://${machine}:8080` : 'https://api.kinmora.example';

export const overrides: Partial<Settings> = {};
