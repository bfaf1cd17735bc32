/*
 * Lists the firms of a project in two groups, internal departments before partners. The loaded
 * firms pass through `inGroups`, which fills an empty group with a placeholder, so both groups are
 * there even in a project without firms. The create action leads to the tenant's partners.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { getProjectFirms, type ProjectFirm } from '#/services/projectSetup';
import { EntryRow } from '../EntryRow';
import type { SetupListProps } from '../params';
import { SetupListPage } from '../SetupListPage';
import { groupOf, iconOf, inGroups, isInternal, isPlaceholder, roleName } from './kinds';

/** The firms of a project: the builder's own departments, and partners. */
export default function CoperationCorpListPage({ navigation, route }: SetupListProps) {
  const { projectId, tenantId } = route.params;
  const own = { projectId, tenantId };
  // Without `onPress`, placeholders and internal departments have no details to open. The others
  // hand their whole record to the detail page.
  const renderRow = (firm: ProjectFirm) => (
    <EntryRow
      icon={isPlaceholder(firm) ? undefined : iconOf(firm)}
      title={firm.coperationName}
      note={roleName(firm)}
      onPress={
        isPlaceholder(firm) || isInternal(firm)
          ? undefined
          : () => storage.pushNext(navigation, 'CorpDetailPage', { ...own, corpItem: firm })
      }
    />
  );
  return (
    <SetupListPage
      navigation={navigation}
      title={t('协作单位')}
      load={async () => inGroups(await getProjectFirms(projectId, tenantId))}
      titleOf={groupOf}
      renderRow={renderRow}
      onCreate={() => storage.pushNext(navigation, 'PartnerListPage', own)}
    />
  );
}
