// The parts that our app is built on, and one screen with a text: what they cost by themselves.
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { configureStore } from '@reduxjs/toolkit';
import axios from 'axios';
import { registerRootComponent } from 'expo';
import { Text } from 'react-native';
import { Provider, useSelector } from 'react-redux';

const http = axios.create({ baseURL: '/' });
const store = configureStore({ reducer: (state = { text: 'Empty' }) => state });
const Stack = createStackNavigator();
const Tabs = createBottomTabNavigator();

function Screen() {
  const text = useSelector((state: { text: string }) => state.text);
  return <Text onPress={() => http.get('/')}>{text}</Text>;
}

const Tab = () => (
  <Stack.Navigator>
    <Stack.Screen name="Screen" component={Screen} />
  </Stack.Navigator>
);

registerRootComponent(() => (
  <Provider store={store}>
    <NavigationContainer>
      <Tabs.Navigator screenOptions={{ headerShown: false }}>
        <Tabs.Screen name="Tab" component={Tab} />
      </Tabs.Navigator>
    </NavigationContainer>
  </Provider>
));
