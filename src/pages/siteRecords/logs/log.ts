import { compareDay, formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { stateTag } from '#/core/tokens';
import { ownTopic } from '#/platform/events';
import { predicates } from '#/rights/predicates';
import type { ConstructionLog } from '#/services/siteRecords/constructionLogs';

/** Published when the entries of a log may have changed. */
export const UPDATE_CONSTRUCTION_DETAIL = ownTopic('UPDATE_CONSTRUCTION_DETAIL');

const states = {
  UNAPPROVED: { name: '未审批', colours: stateTag.draft },
  PROCESSING: { name: '审批中', colours: stateTag.waiting },
  PASSED: { name: '审批通过', colours: stateTag.done },
  REJECTED: { name: '审批未通过', colours: stateTag.act },
};

/** The label and the colours of a log's state. */
export const stateOf = ({ state = 'UNAPPROVED' }: ConstructionLog) => {
  const { name, colours } = states[state] ?? { name: state, colours: stateTag.draft };
  return { text: t(name), colours };
};

export const titleOf = ({ recordDate }: ConstructionLog): string =>
  t('{{day}}施工日志', { day: formatDate(recordDate, 'yyyy-MM-dd') });

/** Nothing can be added to a log during its approval, or once it is approved. */
export const isOpen = ({ state }: ConstructionLog): boolean => state !== 'PROCESSING' && state !== 'PASSED';

export const mayWrite = (log: ConstructionLog): boolean => isOpen(log) && predicates.isCreateConstructLog();

/** The basic data can be corrected for as many days as the tenant allows, but not during the approval. */
export const mayCorrect = (log: ConstructionLog): boolean => {
  const { createTime } = log;
  const { editLog, limitDay = 0 } = TenantCustomConfig.constructionLogConfig().form;
  if (!editLog || !isOpen(log)) return false;
  return limitDay === 0 || (!!createTime && compareDay(createTime, new Date()) < limitDay);
};
