import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { AppText } from '../AppText';
import { NoDataView } from '../NoDataView';
import { Page } from '../Page';
import { InSight } from './inSight';
import { QRNTabBar } from './QRNTabBar';

interface HeaderTab {
  key: string;
  title: string;
  render: () => ReactNode;
}

interface Props {
  navigation: MaybeNavigator;
  /** Names the page to those who hear it; to the eye its tabs do. */
  title: string;
  tabs: HeaderTab[];
}

/**
 * A page with its tabs in the header. One that nobody has looked at does not exist yet; the others stay as they were, and
 * load their lists again once they are seen.
 */
export function HeaderTabsPage({ navigation, title, tabs }: Props) {
  const [active, setActive] = useState(0);
  const [opened, setOpened] = useState<ReadonlySet<number>>(new Set([0]));
  const show = (index: number) => {
    setActive(index);
    setOpened((before) => new Set(before).add(index));
  };
  return (
    <Page
      navigation={navigation}
      column="full"
      title={
        <>
          <AppText role="heading" aria-level={1} style={styles.heard}>
            {title}
          </AppText>
          <QRNTabBar tabs={tabs} activeTab={0} goToTab={show} />
        </>
      }
    >
      {!tabs.length && <NoDataView text={t('未授权，请联系管理员获取！')} />}
      {tabs.map(
        ({ key, render }, index) =>
          opened.has(index) && (
            <View key={key} style={index === active ? styles.shown : styles.hidden}>
              <InSight value={index === active}>{render()}</InSight>
            </View>
          ),
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  heard: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', opacity: 0 },
  shown: { flex: 1 },
  hidden: { display: 'none' },
});
