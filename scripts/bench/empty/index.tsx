// An empty app on the same packages as Kinmora: React Native, store and HTTP client, with one text on the
// screen, which counts the seconds. It uses Kinmora's navigation, for which there is no package.
import axios from 'axios';
import { registerRootComponent } from 'expo';
import { useEffect, useState } from 'react';
import { Text } from 'react-native';
import { Provider, useSelector } from 'react-redux';
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { Pages, type Routes } from '../../../src/navigation/Pages';
import { createNavigator } from '../../../src/shell/navigator';

interface State {
  text: string;
}

const http = axios.create({ baseURL: '/' });
const state: State = { text: 'Empty' };
const store = createStore(
  () => state,
  applyMiddleware(() => (next) => next),
);

function Screen() {
  const text = useSelector((state: State) => state.text);
  const [seconds, setSeconds] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => setSeconds((before) => before + 1), 1000);
    return () => clearInterval(timer);
  }, []);
  return <Text onPress={() => http.get('/')}>{`${text} ${seconds}`}</Text>;
}

const routes = { Home: { stacks: ['Home'], screen: Screen, bar: {} } } as unknown as Routes;
const navigator = createNavigator(routes, { stack: 'Home', name: 'Home' });

registerRootComponent(() => (
  <Provider store={store}>
    <Pages navigator={navigator} routes={routes} />
  </Provider>
));
