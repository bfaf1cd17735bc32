import { type ReactNode, useMemo } from 'react';
import type { AnyComponent } from '#/core/registry';
import { HasBackButton } from '#/widgets/header/headerContexts';
import type { MenuEntry, MenuGroup, MenuNavigation } from '../menuTypes';
import { pageParams } from '../onItemEntry';
import { ViewBoundary } from './ViewBoundary';

interface Props {
  entry: MenuEntry | MenuGroup;
  navigation: MenuNavigation;
  /** The view that is registered for the entry. */
  view: AnyComponent | undefined;
  /** Additional props, depending on the place on the page. */
  extra?: object;
  /** Shows no error message if the view fails, because there is no room for it. */
  silent?: boolean;
  /** Shown if no view is registered. */
  children?: ReactNode;
}

/** Renders an entry with its view. If that is a page, it gets the same parameters as if it had been opened. */
export function PlacedView({ entry, navigation, view: View, extra, silent, children = null }: Props) {
  const { id: menuId, moduleCode } = entry;
  const route = useMemo(() => ({ key: String(entry.id), name: entry.type, params: pageParams(entry) }), [entry]);
  if (!View) return children;
  return (
    <ViewBoundary silent={silent}>
      <HasBackButton value={false}>
        <View {...{ navigation, route, menuId, menuItem: entry, moduleCode }} {...extra} />
      </HasBackButton>
    </ViewBoundary>
  );
}
