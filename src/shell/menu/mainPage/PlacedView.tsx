import { type ReactNode, useMemo } from 'react';
import type { AnyComponent } from '#/core/registry';
import { WayBack } from '#/widgets/header/WayBack';
import { pageParams } from '../onItemEntry';
import type { MenuEntry, MenuGroup, MenuNavigation } from '../records';
import { ViewBoundary } from './ViewBoundary';

interface Props {
  entry: MenuEntry | MenuGroup;
  navigation: MenuNavigation;
  /** The view that is registered for the entry. */
  view: AnyComponent | undefined;
  /** What the view gets beside the entry, by its place on the page. */
  extra?: object;
  /** There is no room for an explanation when the view breaks. */
  silent?: boolean;
  /** Drawn when no view is registered. */
  children?: ReactNode;
}

/** Draws an entry by its view. A page that stands there in place of a view finds its parameters as if it were opened. */
export function PlacedView({ entry, navigation, view: View, extra, silent, children = null }: Props) {
  const { id: menuId, moduleCode } = entry;
  const route = useMemo(() => ({ key: String(entry.id), name: entry.type, params: pageParams(entry) }), [entry]);
  if (!View) return children;
  return (
    <ViewBoundary silent={silent}>
      <WayBack value={false}>
        <View {...{ navigation, route, menuId, menuItem: entry, moduleCode }} {...extra} />
      </WayBack>
    </ViewBoundary>
  );
}
