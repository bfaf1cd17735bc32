import { createNavigatorFactory, StackRouter, useNavigationBuilder, useTheme } from '@react-navigation/native';
import type { createStackNavigator } from '@react-navigation/stack';
import { StyleSheet, View } from 'react-native';

type Props = Parameters<typeof useNavigationBuilder>[1];

/**
 * Shows the last page, and keeps those below as the user left them. The package for phones has headers, swipes and
 * animations, which browsers would load for nothing.
 */
function PageStack(props: Props) {
  const { state, descriptors, render } = useNavigationBuilder(StackRouter, props);
  const { colors } = useTheme();
  return render(
    state.routes.map(({ key }, index) => (
      <View
        key={key}
        style={[StyleSheet.absoluteFill, { backgroundColor: colors.background }, index < state.index && styles.below]}
      >
        {descriptors[key]?.render()}
      </View>
    )),
  );
}

const styles = StyleSheet.create({ below: { display: 'none' } });

export const options = {};

type PhoneStack = ReturnType<typeof createStackNavigator<Record<string, object | undefined>>>;

export const Stack: PhoneStack = createNavigatorFactory(PageStack)();
