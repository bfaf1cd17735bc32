/*
 * Builds the choices of the filter pane for bill lists. `problemFilter` joins three groups: the
 * states, the origin and the time. Choices that don't apply are passed as `false` in place of a
 * choice.
 */
import type { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';
import { type Choice, choice, filterOf, group, timeGroup } from '#/records/lists/listFilter';
import type { FilterGroup, FilterInfo } from '#/widgets/filter/FilterPaneView';
import type { BillFeature } from '..';

type StateGroup = ReturnType<typeof EditionConfig.loadQualityInspectionFilterItem>;

/** The states of problems, with the tenant's own names. */
const problemStates = ({ config }: BillFeature, { name: title = '', key = '', items }: StateGroup): FilterGroup => {
  // Only the label changes, never the value sent. If the tenant maps 'A' to 'B', the user reads
  // 'B'; without an entry, with an empty `showName` or with the mapping disabled, it stays 'A'.
  const { enabled, mapData = [] } = config().list.inspectionStates ?? {};
  const ownName = (name: string) => (enabled && mapData.find((one) => one.name === name)?.showName) || name;
  return group(title, key, ...items.map(({ name, value, value2 }) => choice(ownName(name), value, { value2 })));
};

/** The origin of bills. Contractors create none if the tenant separates the firms. */
export const sourceGroup = (hidesOwn: boolean, ...more: Choice[]): FilterGroup =>
  group(
    '单据来源',
    'sources',
    !hidesOwn && choice('我创建的', 'MINE'),
    choice('抄送我的', 'CC'),
    choice('其它', 'OTHER'),
    ...more,
  );

/**
 * The value is the module code that such bills carry as their source.
 */
const fromOutsideFirms = () => choice('第三方巡检', 'Tellan_ThirdPartyList_Mobile');

/** The filters for bills about problems. */
export const problemFilter = (feature: BillFeature, states: StateGroup, hasOutsideFirms: boolean): FilterInfo =>
  filterOf(
    problemStates(feature, states),
    sourceGroup(
      storage.isSGDW() && Boolean(feature.config().form.limitUser),
      choice('整改通知单', 'RECTIFICATION_NOTICE'),
      hasOutsideFirms && fromOutsideFirms(),
    ),
    timeGroup(),
  );
