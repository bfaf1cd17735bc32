import { View } from 'react-native';

const spacer = (height: number) => () => <View style={{ height }} />;

/** Empty space that a menu can place between sections. */
export const EmptyView = spacer(0);
export const Space5View = spacer(5);
export const Space10View = spacer(10);
export const Space20View = spacer(20);
