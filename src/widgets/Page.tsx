import type { ComponentProps, ReactNode } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { type MaybeNavigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { BelowHeader } from './header/headerContexts';
import { PageHeader } from './header/PageHeader';

interface Props extends Omit<ComponentProps<typeof PageHeader>, 'onBack' | 'style'> {
  navigation: MaybeNavigator;
  /** White background, for pages with plain text. Other pages have a tinted one behind their cards and rows. */
  isWhite?: boolean;
  children?: ReactNode;
}

/** A page with its header and back button. */
export const Page = ({ navigation, isWhite, children, ...header }: Props) => (
  <View style={[styles.page, isWhite && styles.white]}>
    <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
    <PageHeader {...header} onBack={() => storage.goBack(navigation)} />
    <BelowHeader value>{children}</BelowHeader>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  white: { backgroundColor: color.white },
});
