import { type ReactNode, use } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { PageHeader } from '#/widgets/header/PageHeader';
import { WayBack } from '#/widgets/header/WayBack';

/** What every page gets that the server's menu puts together. */
export interface LayoutPageProps {
  navigation: Navigator;
  route?: {
    params?: {
      menuId?: Id;
      title?: string;
      /** Whose menu it is, where that is not the organisation in which the user stands. */
      organisation?: Id;
      loadRightBar?: () => ReactNode;
    };
  };
  /** Given by a page that shows this one in a place of its own. */
  menuId?: Id;
}

interface Props {
  navigation: Navigator;
  title?: string;
  right?: ReactNode;
  children: ReactNode;
}

/** The frame of such a page. Inside another page it has no header of its own. */
export function LayoutFrame({ navigation, title = '', right, children }: Props) {
  const hasHeader = use(WayBack);
  return (
    <View style={styles.page}>
      {hasHeader && (
        <>
          <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
          <PageHeader title={title} right={right} onBack={() => storage.goBack(navigation)} />
        </>
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
