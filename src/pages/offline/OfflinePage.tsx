/*
 * Draws the status bar and header around the content of an offline page. Route parameters take
 * precedence over the props of the page, so whoever opens it can change its header.
 */
import type { ReactNode } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import { PageHeader } from '#/widgets/header/PageHeader';

/** Page parameters that replace parts of the header. */
interface HeaderParams {
  /**
   * The frame itself does not read this. A page that wants it passes it on as the title prop.
   */
  title?: string;
  loadTitle?: () => ReactNode;
  loadLeftBar?: () => ReactNode;
  loadRightBar?: () => ReactNode;
}

export interface OfflinePageProps {
  navigation: MenuNavigation;
  route?: { params?: HeaderParams };
}

interface Props extends OfflinePageProps {
  title: string;
  right?: ReactNode;
  children: ReactNode;
}

/** The frame of the pages that show offline data. */
export function OfflinePage({ navigation, route, title, right, children }: Props) {
  // A loader that returns null or undefined falls back to the title or the right part given by the
  // page. The left part has no such fallback here.
  const { loadTitle, loadLeftBar, loadRightBar } = route?.params ?? {};
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader
        title={loadTitle?.() ?? title}
        left={loadLeftBar?.()}
        right={loadRightBar?.() ?? right}
        onBack={() => storage.goBack(navigation)}
      />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
