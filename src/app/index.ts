import { createElement } from 'react';
import { AppRegistry, Text } from 'react-native';

const A = () => createElement(Text, null, 'hi');
AppRegistry.registerComponent('tellan', () => A);
AppRegistry.registerComponent('main', () => A);
if (typeof document !== 'undefined') AppRegistry.runApplication('tellan', { rootTag: document.getElementById('root') });
