import { useDispatch, useSelector } from 'react-redux';
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { events } from '../platform/events';
import type { PlainAction, RequestAction, ResultAction } from '../store/request';
import { type RootState, resetStore, rootReducer } from '../store/rootReducer';
import { detailV2Middleware } from './detailV2Middleware';
import { httpStep } from './httpStep';
import { pageCacheMiddleware, pageCacheResults } from './pageCacheMiddleware';

/** The app's store. It exists as long as the process runs. */
export const store = createStore(
  rootReducer,
  undefined,
  applyMiddleware(pageCacheMiddleware, detailV2Middleware, httpStep, pageCacheResults),
);

events.on('SignedOut', () => void store.dispatch(resetStore()));

export interface Send {
  /** Resolves with an answer or a failure. `bodyOf` returns the answer's body. */
  <Body extends object>(action: RequestAction<Body>): Promise<ResultAction<Body>>;
  <Action extends PlainAction>(action: Action): Action;
}

export const send: Send = store.dispatch as Send;

/** Returns the function that dispatches requests and other actions from a component. */
export const useSend = useDispatch as unknown as () => Send;

/** Reads from the store. Select single fields, so that the component only renders again when they change. */
export const useAppSelector = useSelector.withTypes<RootState>();
