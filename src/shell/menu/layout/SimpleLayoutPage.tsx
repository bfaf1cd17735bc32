/*
 * Reads the menu entry and organisation from the route, lists the usable entries below that entry,
 * and hands each to PlacedView with the view that contentOf finds for its type. The organisation
 * is also provided to the views through MenuOrganisation. NoEntries takes their place when the
 * list is empty.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { HasBackButton } from '#/widgets/header/headerContexts';
import { Page } from '#/widgets/Page';
import { PlacedView } from '../mainPage/PlacedView';
import type { MenuEntry, MenuNavigation } from '../menuTypes';
import { MenuOrganisation, useMenuOrganisation } from '../useItemEntry';
import type { LayoutPageProps } from './layoutPage';
import { NoEntries } from './NoEntries';
import { contentOf, layoutTabs } from './tabsOfMenu';

/** A page that shows the views of all its menu entries, one below the other. */
export function SimpleLayoutPage({ navigation, route, ...props }: LayoutPageProps) {
  // Props are spread last, so a menuId from an embedding page wins over the one in the route.
  const { menuId, title } = { ...route?.params, ...props };
  const organisation = useMenuOrganisation(route?.params?.organisation);
  // The initialiser runs on the first render only, so a later change of network or menuId leaves
  // the list as it is.
  const [children] = useState(() => layoutTabs(menuId, organisation));
  return (
    <Page navigation={navigation} title={title}>
      <MenuOrganisation value={organisation}>
        <HasBackButton value={false}>
          {!children.length && <NoEntries />}
          {children.map((child) => {
            // Object() turns a missing config into an empty object, so the destructuring cannot
            // throw and the style falls back to flex: 1.
            const { style = styles.content } = Object(child.config);
            return (
              <PlacedView
                key={String(child.id)}
                entry={child as MenuEntry}
                navigation={navigation as MenuNavigation}
                view={contentOf(child)}
                extra={{ style }}
              />
            );
          })}
        </HasBackButton>
      </MenuOrganisation>
    </Page>
  );
}

const styles = StyleSheet.create({ content: { flex: 1 } });
