import { addDay, formatDate, getDay } from '#/core/date';
import type { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import {
  type FilterGroup,
  type FilterInfo,
  type FilterItem,
  FilterPaneView,
  type FilterValues,
} from '#/widgets/FilterPaneView';
import type { BillFeature } from '..';

type StateGroup = ReturnType<typeof EditionConfig.loadQualityInspectionFilterItem>;

/** A choice, or nothing where the user is not offered it. */
type Choice = FilterItem | false | undefined;

export const choice = (name: string, value: unknown, more?: Partial<FilterItem>): FilterItem => ({
  ...FilterPaneView.templateData.gtItemData,
  name: t(name),
  value,
  ...more,
});

export const group = (name: string, key: string, ...items: Choice[]): FilterGroup => ({
  ...FilterPaneView.templateData.gtGroupData,
  name: t(name),
  key,
  items: items.filter((item) => !!item),
});

export const filterOf = (...groups: FilterGroup[]): FilterInfo => ({
  ...FilterPaneView.templateData.gtFilterData,
  hasChange: false,
  groups,
});

/** The states of problems, under the names that the tenant has for them. */
const problemStates = ({ config }: BillFeature, { name: title = '', key = '', items }: StateGroup): FilterGroup => {
  const { enabled, mapData = [] } = config().list.inspectionStates ?? {};
  const ownName = (name: string) => (enabled && mapData.find((one) => one.name === name)?.showName) || name;
  return group(title, key, ...items.map(({ name, value, value2 }) => choice(ownName(name), value, { value2 })));
};

/** Where bills come from. A contractor raises none where firms are kept apart. */
export const sourceGroup = (hidesOwn: boolean, ...more: Choice[]): FilterGroup =>
  group(
    '单据来源',
    'sources',
    !hidesOwn && choice('我创建的', 'MINE'),
    choice('抄送我的', 'CC'),
    choice('其它', 'OTHER'),
    ...more,
  );

const fromOutsideFirms = () => choice('第三方巡检', 'Tellan_ThirdPartyList_Mobile');

const DAYS = 'dataRange';
const onlyOne = { groupId: 'dateRange', single: true };
const lastDays = (name: string, days: number) => choice(name, days, onlyOne);

/** When the bills were last changed: a range, or the last few days. */
export const timeGroup = (): FilterGroup =>
  group(
    '单据时间',
    DAYS,
    {
      ...onlyOne,
      name: t('时间范围'),
      keys: ['startDate', 'endDate'],
      items: [
        { value: null, showName: t('起始时间') },
        { value: null, showName: t('结束时间') },
      ],
    },
    lastDays('近3天', 3),
    lastDays('近7天', 7),
    lastDays('近30天', 30),
    lastDays('所有', 0),
  );

/** What the bills about problems can be narrowed down to. */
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

const day = (time: unknown) => (time ? formatDate(Number(time), 'yyyy-MM-dd') : undefined);

/** The choices of the pane as a list request takes them. */
export function toListFilter({ [DAYS]: range, startDate, endDate, ...chosen }: FilterValues): FilterValues {
  const [days] = (range as number[] | undefined) ?? [];
  const from = days ? getDay(-days) : day(startDate);
  // The server leaves out the day that ends a range.
  const until = endDate ? addDay(Number(endDate)) : undefined;
  return { ...chosen, ...(from && { startDate: from }), ...(until && { endDate: until }) };
}
