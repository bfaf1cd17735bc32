import { DateUtil } from '#/core/date';
import { t } from '#/core/i18n';
import { DetailLinkRow } from '../rows/DetailLinkRow';

export interface StandardDeadline {
  /** The number of days that the standard allows. */
  days: number;
  date: number;
}

/** A read-only deadline that comes from a standard. */
export const StandardDeadlineRow = ({ days, date }: StandardDeadline) => (
  <DetailLinkRow
    title={t('整改期限')}
    content={`${days} ${t('天')} / ${DateUtil.formatDate(date, 'yyyy-MM-dd')}`}
    bottomSeparator="none"
    hideArrow
  />
);
