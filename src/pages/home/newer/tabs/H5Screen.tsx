/*
 * Shows the registered ThirdPage as a tab, or nothing if there is no such page.
 */
import { useState } from 'react';
import { findPageByKey } from '#/core/lookup';
import type { TabProps } from './WebTab';

interface Props extends TabProps {
  moduleCode?: string;
  route: { params?: object };
}

/** A tab that contains a single web module. */
export function H5Screen({ route, moduleCode, ...props }: Props) {
  // Built once, so ThirdPage gets the same params object at each render. A later change of
  // moduleCode does not reach it.
  const [params] = useState(() => ({ ...route.params, moduleCode }));
  const ThirdPage = findPageByKey('ThirdPage');
  return ThirdPage ? <ThirdPage {...props} route={{ ...route, params }} /> : null;
}
