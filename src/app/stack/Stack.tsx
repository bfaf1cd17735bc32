import { createStackNavigator, type StackNavigationOptions } from '@react-navigation/stack';

/** Pages render their own headers. */
export const options: StackNavigationOptions = { headerShown: false, cardStyle: { flex: 1 } };

/** The navigator of the client's pages. */
export const Stack = createStackNavigator<Record<string, object | undefined>>();
