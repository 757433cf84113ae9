import { registerRootComponent } from 'expo';
import { AppRegistry } from 'react-native';
import { expo } from './app.json';
import App from './src/App';

registerRootComponent(App);
// A native build of our own starts the app under its Android name.
AppRegistry.registerComponent(expo.android.package, () => App);
