import { combineReducers } from '@reduxjs/toolkit';
import { connectionReducer } from './reducers/connectionReducer';
import { homeReducer } from './reducers/homeReducer';
import { loginReducer } from './reducers/loginReducer';

export const rootReducer = combineReducers({
  Home: homeReducer,
  Connection: connectionReducer,
  Login: loginReducer,
});

export type RootState = ReturnType<typeof rootReducer>;
