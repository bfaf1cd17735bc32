import { t } from '#/core/i18n';
import { TabText } from '#/widgets/tabs/TabText';
import type { TabFaceProps } from '#/widgets/tabs/tabItem';

/** The tab that opens the filter of the patrols. */
export const PatrolInspectionTabItemView = (props: TabFaceProps) => (
  <TabText {...props} text={(props.item as { name?: string }).name || t('筛选')} />
);
