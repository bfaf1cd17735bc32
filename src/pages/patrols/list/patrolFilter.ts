import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { patrolKinds } from '#/records/menuLists/patrolKinds';
import { hasPatrolInspectionBrowseAuthority } from '#/rights/predicates/companyPatrol';
import { getMaximumSegments } from '#/services/buildings';
import { type FilterAction, type FilterGroup, type FilterInfo, FilterPaneView } from '#/widgets/filter/FilterPaneView';
import { Toast } from '#/widgets/overlay/Toast';

/** The buildings of the current project. If the request fails, the filter keeps the previous ones. */
const buildingGroup = async (earlier?: FilterGroup): Promise<FilterGroup> => {
  const group: FilterGroup = { name: t('单体'), key: 'buildingIds', items: [] };
  Toast.loading('', 10);
  try {
    const segments = (await getMaximumSegments(storage.loadProject())) ?? [];
    const items = segments.flatMap(({ simpleName, buildings = [] }) =>
      buildings.map(({ id, name, segmentName }) => ({ name: `${simpleName || segmentName}-${name}`, value: id })),
    );
    return { ...group, items };
  } catch (error) {
    logError('buildings of the filter', error);
    return earlier ?? group;
  } finally {
    Toast.hide();
  }
};

/** The edition's own filters for state or deadline. */
const editionGroups = (...group: Parameters<typeof EditionConfig.loadPatrolInspectionFilterData>): FilterGroup[] =>
  EditionConfig.loadPatrolInspectionFilterData(...group).map((one) => ({
    ...one,
    items: one.items.map((item) => ({ ...item, name: t(item.name) })),
  }));

const source = (name: string, value: string) => ({ name: t(name), value });

const groupsOf = (buildings: FilterGroup): FilterGroup[] => {
  const { hasDelayFilter } = TenantCustomConfig.patrolInspectionCustomConfig().list;
  return [
    {
      name: t('检查内容'),
      key: 'inspectionTypes',
      items: patrolKinds.map(({ name, code }) => ({
        name: t(name),
        value: code,
        hide: !hasPatrolInspectionBrowseAuthority(code),
      })),
    },
    ...editionGroups('qcState', t('单据状态')),
    ...editionGroups('delay', t('是否超期'), !hasDelayFilter),
    {
      name: t('单据来源'),
      key: 'sources',
      items: [source('与我相关', 'MINE'), source('其它', 'OTHER'), source('整改通知单', 'RECTIFICATION_NOTICE')],
    },
    buildings,
  ];
};

/** Lets the user choose which records the list shows. The previous choice is ticked. */
export async function showPatrolFilter(
  earlier: FilterInfo | undefined,
  onFinish: (result?: FilterInfo, action?: FilterAction) => void,
): Promise<void> {
  const groups = groupsOf(await buildingGroup(earlier?.groups.at(-1)));
  const isChosen = (key = '', value: unknown) =>
    ((earlier?.values?.[key] ?? []) as Id[]).some((chosen) => sameId(chosen, value as Id));
  const ticked = groups.map((group) => ({
    ...group,
    items: group.items.map((item) => ({ ...item, selected: isChosen(group.key, item.value) })),
  }));
  FilterPaneView.showFilterRight({ hasChange: false, ...earlier, groups: ticked }, onFinish);
}
