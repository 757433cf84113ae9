import { combineReducers } from 'redux';
import { connectionReducer } from './reducers/connectionReducer';
import { eventReducer } from './reducers/eventReducer';
import { homeReducer } from './reducers/homeReducer';
import { ideaReducer } from './reducers/ideaReducer';
import { loginReducer } from './reducers/loginReducer';
import { momentReducer } from './reducers/momentReducer';
import { recruitReducer } from './reducers/recruitReducer';

export const rootReducer = combineReducers({
  Home: homeReducer,
  Event: eventReducer,
  Idea: ideaReducer,
  Connection: connectionReducer,
  Login: loginReducer,
  Recruit: recruitReducer,
  Moment: momentReducer,
});

export type RootState = ReturnType<typeof rootReducer>;
