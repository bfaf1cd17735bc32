import { useState } from 'react';
import { findPageByKey } from '#/core/lookup';
import { useHomeData } from '../data/HomeData';
import type { TabProps } from './WebTab';

interface Props extends TabProps {
  moduleCode?: string;
  route: { params?: object };
}

/** A tab that is one web module. The session knows the modules of the apps only, so the home hands over its own record. */
export function H5Screen({ route, moduleCode = '', ...props }: Props) {
  const module = useHomeData().availableModules?.[moduleCode];
  const [params] = useState(() => ({ ...route.params, module }));
  const ThirdPage = findPageByKey('ThirdPage');
  return ThirdPage ? <ThirdPage {...props} route={{ ...route, params }} /> : null;
}
