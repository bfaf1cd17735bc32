/*
 * Places a tab bar in the page header and one pane per tab in the body. Every tab's `render` runs
 * each time, and `isShown` tells the pane whether it is the active one. Without tabs, a notice
 * takes their place.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { AppText } from '../AppText';
import { NoDataView } from '../NoDataView';
import { Page } from '../Page';
import { QRNTabBar } from './QRNTabBar';
import { TabPane } from './TabPane';

interface HeaderTab {
  /**
   * Identifies the pane for React, so it must be unique among the tabs.
   */
  key: string;
  title: string;
  render: () => ReactNode;
}

interface Props {
  navigation: MaybeNavigator;
  /** Accessible name of the page. Visually, the tabs replace the title. */
  title: string;
  tabs: HeaderTab[];
}

/** A page with its tabs in the header. */
export function HeaderTabsPage({ navigation, title, tabs }: Props) {
  // The bar keeps an index of its own, so this one must start at the same value as its
  // `activeTab`.
  const [active, setActive] = useState(0);
  return (
    <Page
      navigation={navigation}
      column="full"
      title={
        <>
          <AppText role="heading" aria-level={1} style={styles.forScreenReaders}>
            {title}
          </AppText>
          <QRNTabBar tabs={tabs} activeTab={0} goToTab={setActive} />
        </>
      }
    >
      {!tabs.length && <NoDataView text={t('未授权，请联系管理员获取！')} />}
      {tabs.map(({ key, render }, index) => (
        <TabPane key={key} isShown={index === active}>
          {render()}
        </TabPane>
      ))}
    </Page>
  );
}

const styles = StyleSheet.create({
  forScreenReaders: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', opacity: 0 },
});
