/*
 * Builds variants of the paged grid that differ only in colour and icon names. They are created
 * once, when the module loads, so React sees the same component at each render and keeps its
 * state.
 */
import type { SectionViewProps } from '#/shell/menu';
import { PagedAppGridView } from './PagedAppGridView';

/**
 * `flag` falls back to `tone`: 'lv_se' alone gives `icon5_default_lv_se` and `icon5_order_lv_se`.
 */
const pagedApps = (color: string, tone: string, flag = tone) => {
  const look = { color, defaultIcon: `icon5_default_${tone}`, flag: `icon5_order_${flag}` };
  return (props: SectionViewProps) => <PagedAppGridView {...props} {...look} />;
};

/** The same section in different colours. The menu chooses one by its name. */
export const SectionGridItemsView = pagedApps('rgba(74, 93, 219, 1)', 'zi_se', 'lan_se');
export const SectionGridItemsViewBlue = pagedApps('rgba(0, 107, 241, 1)', 'lan_se');
export const SectionGridItemsViewOrange = pagedApps('rgba(242, 111, 82, 1)', 'cheng_se');
export const SectionGridItemsViewPurple = pagedApps('rgba(92, 107, 226, 1)', 'zi_se');
export const SectionGridItemsViewGreen = pagedApps('rgba(29, 197, 90, 1)', 'lv_se');
