import './src/platform/fetchFirst';
import { registerRootComponent } from 'expo';
import { AppRegistry } from 'react-native';
import { expo } from './app.json';
import App from './src/App';

registerRootComponent(App);
// Native builds start the app by its Android package name.
AppRegistry.registerComponent(expo.android.package, () => App);
