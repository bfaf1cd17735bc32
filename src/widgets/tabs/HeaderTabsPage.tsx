import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MaybeNavigator } from '#/core/session';
import { Page } from '../Page';
import { QRNTabBar } from './QRNTabBar';

export interface HeaderTab {
  key: string;
  title: string;
  render: () => ReactNode;
}

/** A page with its tabs in the header. One that nobody has looked at does not exist yet; the others stay as they were. */
export function HeaderTabsPage({ navigation, tabs }: { navigation: MaybeNavigator; tabs: readonly HeaderTab[] }) {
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
      title={<QRNTabBar tabs={tabs.map(({ title }) => ({ title }))} activeTab={0} goToTab={show} />}
    >
      {tabs.map(
        ({ key, render }, index) =>
          opened.has(index) && (
            <View key={key} style={index === active ? styles.shown : styles.hidden}>
              {render()}
            </View>
          ),
      )}
    </Page>
  );
}

const styles = StyleSheet.create({ shown: { flex: 1 }, hidden: { display: 'none' } });
