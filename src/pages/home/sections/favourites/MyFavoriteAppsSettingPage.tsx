/*
 * Shows two cards: the favourites, which can be dragged into order, and all apps in groups behind
 * tabs. Both lists are built from `useViewOrder` and the menu at each render. A press on a row's
 * button therefore moves the app into or out of the upper card at once, and no step for saving is
 * needed.
 */
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { color, column, font, inColumn, radius, space } from '#/core/tokens';
import { useViewOrder } from '#/core/viewOrder';
import type { MenuNavigation } from '#/shell/menu';
import { AppText } from '#/widgets/AppText';
import { PageHeader } from '#/widgets/header/PageHeader';
import { TabBar } from '#/widgets/tabs/TabBar';
import { DragGrid } from '../sorting/DragGrid';
import { SortingScrollView } from '../sorting/SortingScrollView';
import { AppRow, rowHeight } from './AppRow';
import { appGroups, favouriteApps } from './favouriteApps';

interface Props {
  navigation: MenuNavigation;
  /** The menu entry of the favourites section. */
  route?: { params?: { menuId?: Id } };
}

const Title = ({ children }: { children: string }) => (
  <AppText role="heading" style={styles.title}>
    {children}
  </AppText>
);

/** Lets the user choose and sort the favourite apps. Each change is applied immediately. */
export function MyFavoriteAppsSettingPage({ navigation, route }: Props) {
  const { sortedItems, setSortedItems } = useViewOrder();
  // The content is never wider than the form column. The grid needs its cell width as a number, so
  // the same limit is applied here, and the card margin is subtracted on both sides below.
  const width = Math.min(useWindowDimensions().width, column.form);
  // An index into `groups`. The lookup below allows for a missing group, so an empty list of
  // groups shows no rows.
  const [tab, setTab] = useState(0);
  const favourites = favouriteApps(sortedItems);
  // The id is undefined if the page was opened without parameters.
  const groups = appGroups(route?.params?.menuId);
  return (
    <View style={styles.page}>
      <PageHeader title={t('常用应用')} onBack={() => navigation.goBack()} />
      <SortingScrollView style={styles.fill} contentContainerStyle={styles.content}>
        <View style={styles.card}>
          <Title>{t('常用应用')}</Title>
          <DragGrid
            items={favourites}
            cell={{ columns: 1, width: width - 2 * space.card, height: rowHeight }}
            renderItem={(app) => <AppRow app={app} movable />}
            onSort={setSortedItems}
          />
        </View>
        <View style={styles.card}>
          <Title>{t('所有应用')}</Title>
          <TabBar scrollable tabs={groups} onTabChange={(_, index) => setTab(index)} />
          {groups[tab]?.apps.map((app) => (
            <AppRow key={app.id} app={app} />
          ))}
        </View>
      </SortingScrollView>
    </View>
  );
}

/**
 * The padding of `content` is the `space.card` that the grid's cell width subtracts twice, so
 * change both together. The hidden overflow keeps the white rows within the rounded corners of the
 * card.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  fill: { flex: 1 },
  content: { ...inColumn.form, padding: space.card, gap: space.card },
  card: { paddingBottom: 8, borderRadius: radius.card, backgroundColor: color.white, overflow: 'hidden' },
  title: { padding: 16, color: color.textStrong, fontSize: font.value, fontWeight: 'bold' },
});
