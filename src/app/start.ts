import './fillSlots';
import { AppRegistry } from 'react-native';
import { drawInPage } from '#/platform/window/page';
import { AppRoot } from './AppRoot';
import { preloadNextPages } from './preloadNextPages';
import { wrapRoots } from './registerRoot';

const NAME = 'tellan';

wrapRoots();
AppRegistry.registerComponent(NAME, () => AppRoot);
// The phone projects that the build tool generates start the client with this name.
AppRegistry.registerComponent('main', () => AppRoot);

drawInPage(NAME);
preloadNextPages();
