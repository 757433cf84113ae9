import { useDispatch, useSelector } from 'react-redux';
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { events } from '../platform/events';
import type { PlainAction, RequestAction, ResultAction } from '../store/request';
import { type RootState, resetStore, rootReducer } from '../store/rootReducer';
import { detailV2Middleware } from './detailV2Middleware';
import { httpStep } from './httpStep';
import { pageCacheMiddleware, pageCacheResults } from './pageCacheMiddleware';

/** The state of the whole app, for as long as the process lives. */
export const store = createStore(
  rootReducer,
  undefined,
  applyMiddleware(pageCacheMiddleware, detailV2Middleware, httpStep, pageCacheResults),
);

events.on('SignedOut', () => void store.dispatch(resetStore()));

export interface Send {
  /** Resolves with the answer or the failure; `bodyOf` takes out the body. */
  <Body extends object>(action: RequestAction<Body>): Promise<ResultAction<Body>>;
  <Action extends PlainAction>(action: Action): Action;
}

export const send: Send = store.dispatch as Send;

/** Sends requests and plain actions from a component. */
export const useSend = useDispatch as unknown as () => Send;

/** Reads from the store; select single fields, so that a component redraws only for them. */
export const useAppSelector = useSelector.withTypes<RootState>();
