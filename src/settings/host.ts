import Constants from 'expo-constants';
import type { Settings } from './index';

/** The machine that the phone loaded the app from also runs the local service. */
const machine = Constants.expoConfig?.hostUri?.split(':')[0];

export const serviceHost = machine ? `http://${machine}:8080` : 'https://api.kinmora.example';

export const overrides: Partial<Settings> = {};
