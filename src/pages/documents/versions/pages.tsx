import type { Id } from '#/core/ids';
import { getMenuInfoById } from '#/rights/modules';
import type { LayoutPageProps } from '#/shell/menu/layout/layoutPage';
import { Page } from '#/widgets/Page';
import { DocVersionGroupView } from './DocVersionGroupView';
import { DocVersionView } from './DocVersionView';

/** The list of a module's versions. */
export function DocVersionListPage({ navigation, route, ...props }: LayoutPageProps) {
  const { menuId, title } = { ...route?.params, ...props };
  return (
    <Page navigation={navigation} title={title}>
      <DocVersionView navigation={navigation} menuId={menuId} />
    </Page>
  );
}

/** If an entry has child entries, the page belongs to the first of them. */
const moduleEntry = (menuId?: Id) => (menuId && getMenuInfoById(menuId).children?.[0]) || menuId;

/** The versions of a module in groups. */
export function DocModuleVersionPage({
  navigation,
  route,
  showIntegrateLink,
  ...props
}: LayoutPageProps & { showIntegrateLink?: boolean }) {
  const { menuId, title } = { ...route?.params, ...props };
  return (
    <Page navigation={navigation} title={title}>
      <DocVersionGroupView {...{ navigation, showIntegrateLink }} menuId={moduleEntry(menuId)} />
    </Page>
  );
}

export const DocModuleVersionIntegratePage = (props: LayoutPageProps) => (
  <DocModuleVersionPage {...props} showIntegrateLink />
);
