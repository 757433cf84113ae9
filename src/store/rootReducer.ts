/*
 * Joins the slices into one state and lets a single action empty them all. Every action goes
 * through `rootReducer`, which passes it on to the combined slices, with the state or, for a
 * reset, without it.
 */
import { combineReducers } from 'redux';
import { connectionReducer } from './reducers/connectionReducer';
import { eventReducer } from './reducers/eventReducer';
import { homeReducer } from './reducers/homeReducer';
import { ideaReducer } from './reducers/ideaReducer';
import { loggerReducer } from './reducers/loggerReducer';
import { loginReducer } from './reducers/loginReducer';
import { messageReducer } from './reducers/messageReducer';
import { missionReducer } from './reducers/missionReducer';
import { momentReducer } from './reducers/momentReducer';
import { profileReducer } from './reducers/profileReducer';
import { recruitReducer } from './reducers/recruitReducer';

const slices = combineReducers({
  Home: homeReducer,
  Event: eventReducer,
  Idea: ideaReducer,
  Connection: connectionReducer,
  Profile: profileReducer,
  Login: loginReducer,
  Message: messageReducer,
  Logger: loggerReducer,
  Mission: missionReducer,
  Recruit: recruitReducer,
  Moment: momentReducer,
});

const RESET_STORE = 'kinmora_rn/RESET_STORE';

/** Resets all slices, for when another member signs in. */
export const resetStore = () => ({ type: RESET_STORE });

/**
 * With `undefined` as the state, each slice falls back to its own initial value. A new slice needs
 * a default for its state to take part in this.
 */
export const rootReducer: typeof slices = (state, action) =>
  slices(action.type === RESET_STORE ? undefined : state, action);

export type RootState = ReturnType<typeof rootReducer>;
