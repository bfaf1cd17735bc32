import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { choice, filterOf, group } from '#/records/lists/listFilter';
import type { QueryValues } from '#/transport/query';
import type { FilterGroup, FilterInfo, FilterValues } from '#/widgets/filter/FilterPaneView';
import { getStateText, STATE_DONE, STATE_LATE, STATE_WAITING } from '../tasks';

const days = (name: string, key: string, keys: [from: string, until: string]): FilterGroup =>
  group(name, key, {
    name: t('时间范围'),
    keys,
    items: [
      { value: null, showName: t('开始时间') },
      { value: null, showName: t('结束时间') },
    ],
  });

/** The choices of the filter tab. */
export const loadFilterData = (): FilterInfo =>
  filterOf(
    days('任务时间', 'dataRange2', ['startDate', 'endDate']),
    days('创建时间', 'dataRange', ['createStartDate', 'createEndDate']),
    group(
      '任务状态',
      'state',
      ...[STATE_WAITING, STATE_DONE, STATE_LATE].map((state) => choice(getStateText(state), state)),
    ),
    group('巡视结果', 'qualified', choice('正常', 'true'), choice('发现隐患', 'false')),
  );

const moment = (time: unknown, clock: string) => time && `${formatDate(Number(time), 'yyyy-MM-dd')} ${clock}`;

/** Converts the choices of the pane to the parameters of the list request. Dates include the whole day. */
export const toTaskQuery = (values: FilterValues): QueryValues => {
  const { startDate, endDate, createStartDate, createEndDate, ...chosen } = values;
  const times = {
    startDate: moment(startDate, '00:00:00'),
    endDate: moment(endDate, '23:59:59'),
    createStartDate: moment(createStartDate, '00:00:00'),
    createEndDate: moment(createEndDate, '23:59:59'),
  };
  return { ...chosen, ...times } as QueryValues;
};
