import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { findViewByKey } from '#/core/lookup';
import { color } from '#/core/tokens';
import type { MenuEntry, MenuGroups, MenuNavigation } from '#/shell/menu';
import { HeaderPicture, MenuHeader } from '#/shell/menu/mainPage';
import { useHomeData } from '../data/HomeData';

const findView = ({ type = '', path = '' }: MenuEntry) => findViewByKey(type) ?? findViewByKey(path);

/** The picture behind the header: the tenant's own, or that of the theme. */
export function TenantPicture() {
  const { imageUrl } = useHomeData();
  return <HeaderPicture source={imageUrl ? { uri: imageUrl } : undefined} />;
}

interface Props {
  groups: MenuGroups;
  navigation: MenuNavigation;
  children: ReactNode;
}

/** A tab with a header that the menu configures. */
export const HomeTabFrame = ({ groups, navigation, children }: Props) => (
  <View style={styles.page}>
    <MenuHeader groups={groups} navigation={navigation} find={findView} picture={<TenantPicture />} />
    {children}
  </View>
);

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
