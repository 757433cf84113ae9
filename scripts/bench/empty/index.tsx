// The parts that our app is built on, and one screen with a text: what they cost by themselves.
import axios from 'axios';
import { registerRootComponent } from 'expo';
import { Animated, FlatList, Text } from 'react-native';
import { Provider, useSelector } from 'react-redux';
import { legacy_createStore as createStore } from 'redux';

const http = axios.create({ baseURL: '/' });
const store = createStore((state = { text: 'Empty' }) => state);

function Screen() {
  const text = useSelector((state: { text: string }) => state.text);
  const row = () => <Text onPress={() => http.get('/')}>{text}</Text>;
  return (
    <Animated.View>
      <FlatList data={[text]} renderItem={row} />
    </Animated.View>
  );
}

registerRootComponent(() => (
  <Provider store={store}>
    <Screen />
  </Provider>
));
