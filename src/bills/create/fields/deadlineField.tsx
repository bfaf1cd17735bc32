import { type Time, toDate } from '#/core/date';
import { daysFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { findLevel } from '#/forms/deadline/levels';
import type { RectificationValue } from '#/forms/deadline/RectificationDateView';
import { QualityFlawLevelView } from '#/forms/deadline/variants';
import type { Field, Values } from '#/forms/engine';
import type { BillBody } from '#/services/bills';
import type { FieldSource } from './source';

interface Options {
  /** The user decides whether there is anything to rectify. */
  hasSwitch: boolean;
}

const LAST_DAY = '2100-02-01';

/** The tenant's settings for choosing and counting deadlines. */
export const deadlineSettings = () => {
  const { isShow, dayOffset = 0 } = TenantCustomConfig.commonCustomConfig().dateConfig;
  return {
    combinationStepModel: isShow,
    configDateScope: { dayOffset, minDate: new Date(), maxDate: LAST_DAY },
  };
};

/** The level of a problem, and the deadline for its rectification. */
export const deadlineField = ({ feature, info, form }: FieldSource, { hasSwitch }: Options): Field => {
  const { bill } = info;
  const standardOf = ({ lurkingPerilItems }: Values) =>
    feature.standardDeadline?.(lurkingPerilItems as BillBody['lurkingPerilItems'], bill);
  const rectificationData = {
    needRectification: hasSwitch ? Boolean(bill.needRectification) : true,
    date: bill.lastRectificationDate || undefined,
    flawLevel: bill.flawLevel,
    // With its record, the row has nothing to add to the value of a stored bill, which then counts as unchanged.
    ...(bill.flawLevel && { level: findLevel(feature.config().form.flawLevel, bill.flawLevel) }),
  };
  return {
    dataKey: 'rectification',
    value: rectificationData,
    // Renders the field again when the standard sets another deadline.
    convertProps: (_field, values) => ({ ...standardOf(values) }),
    render: (field, change) => (
      <QualityFlawLevelView
        {...deadlineSettings()}
        FLAW_LEVEL={feature.config().form.flawLevel}
        value={field.value as RectificationValue}
        standard={standardOf(form.loadData().values)}
        hideSwitch={!hasSwitch}
        showStar
        allowClear
        subKeyLevel={feature.topics.FLAWLEVEL}
        subKeyDate={feature.topics.LASTRECTIFICATIONDATE}
        selectCallback={(value, _force, isAutomatic) => change(value, true, isAutomatic)}
      />
    ),
    convert: (value, earlier) => {
      const { needRectification, date, flawLevel } = value as RectificationValue;
      const standard = standardOf(Object.assign({}, ...earlier));
      const deadline = (needRectification && toDate(standard?.date ?? date)?.getTime()) || '';
      const kept = standard?.isStored && { isEntity: true };
      return { needRectification, lastRectificationDate: deadline, flawLevel, ...kept };
    },
    valid: (converted) => {
      if (!converted?.needRectification) return undefined;
      const { lastRectificationDate: deadline, isEntity } = converted;
      if (!deadline) return t('您还未选择整改期限!');
      // If a standard sets the deadline, the user cannot choose another one.
      return !isEntity && daysFromToday(deadline as Time) < 0 ? t('整改期限不能早于当前日期！') : undefined;
    },
  };
};
