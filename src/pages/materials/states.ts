import { addDay, formatDate, getDay, type Time } from '#/core/date';
import { t } from '#/core/i18n';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { stateTag } from '#/core/tokens';
import { emit } from '#/platform/events';
import { choice, filterOf, group } from '#/records/lists/listFilter';
import { FACILITIES_CHANGED, type FacilityFilter } from '#/services/materials';
import type { FilterInfo, FilterValues } from '#/widgets/filter/FilterPaneView';

interface FacilityState {
  code: string;
  name: string;
  /** The state exists only if the tenant has enabled this stage. */
  type?: 'test' | 'exitConfirm';
}

/** In the order of the process. Each key is the code in capital letters. */
const FACILITY_STATES: Record<string, FacilityState> = {
  UNACCEPT: { code: 'unaccept', name: '待验收' },
  ACCEPTED: { code: 'accepted', name: '验收合格' },
  UNCONFIRM: { code: 'unconfirm', name: '待确认' },
  UNTEST: { code: 'untest', name: '待送检', type: 'test' },
  TESTING: { code: 'testing', name: '送检中', type: 'test' },
  UNRETEST: { code: 'unretest', name: '待复检', type: 'test' },
  RETESTING: { code: 'retesting', name: '复检中', type: 'test' },
  TESTED: { code: 'tested', name: '送检合格', type: 'test' },
  UNEXITCONFIRM: { code: 'unExitConfirm', name: '待退场', type: 'exitConfirm' },
  EXIT: { code: 'exit', name: '退场' },
};

export const toQcStateShow = (code = ''): string => FACILITY_STATES[code.toUpperCase()]?.name ?? '';

const endings: Record<string, keyof typeof stateTag> = { exit: 'act', tested: 'done', accepted: 'done' };

/** The name and the colours of a record's state. */
export const stateOf = (code = '') => ({
  text: t(toQcStateShow(code)),
  colours: stateTag[endings[code] ?? 'waiting'],
});

/** Formats a date as these records store it: 2026-1-5. */
export const plainDay = (time: Time): string => formatDate(time, 'yyyy-MM-dd').replaceAll('-0', '-');

/** The filter of the list. The site sections are added once they are loaded. */
export function loadFacilityFilterInfo(): FilterInfo {
  const { needTest, needExitConfirm } = TenantCustomConfig.facilityCustomConfig().form;
  const isOff = { test: !needTest.enable, exitConfirm: !needExitConfirm.enable };
  const only = { groupId: 'dateRange', single: true };
  return filterOf(
    group('标段', 'segments'),
    group(
      '单据状态',
      'qcState',
      ...Object.values(FACILITY_STATES).map(({ name, code, type }) =>
        choice(name, code, { hide: !!type && isOff[type] }),
      ),
    ),
    group(
      '进场时间',
      'days',
      {
        ...only,
        name: t('时间范围'),
        keys: ['startDate', 'endDate'],
        items: [
          { value: null, showName: t('起始时间') },
          { value: null, showName: t('结束时间') },
        ],
      },
      choice('近三天', 3, only),
      choice('近一周', 7, only),
      choice('近一个月', 30, only),
    ),
  );
}

/** Converts the choices of the filter pane to the parameters of the list request. */
export function toFacilityFilter({ days, startDate, endDate, ...chosen }: FilterValues): FacilityFilter {
  const [count] = (days as number[] | undefined) ?? [];
  return {
    ...chosen,
    // The range includes its last day, but the server excludes the end date.
    startDate: plainDay(count ? getDay(1 - count) : (startDate as Time)),
    endDate: plainDay(addDay(count ? getDay() : (endDate as Time))),
  };
}

export const facilitiesChanged = (): void => {
  emit(FACILITIES_CHANGED);
  emit('MY_TO_DO_LIST');
};
