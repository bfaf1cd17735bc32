import type { BillFeature } from '#/bills';
import { dayFromToday } from '#/core/days';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { fewestDays, toDays } from '#/forms/deadline/levels';
import { hasStandards } from '#/forms/standards';
import type { HazardItem } from '#/services/bills';
import { getSafetyLurkingPerilItemBatch } from '#/services/safety';

/** In some editions nobody chooses the deadline of a hazard: the standard of what was checked settles it. */
const isSettled = () => EditionConfig.safetyForceUseStandard() && hasStandards();

const idsOf = (items: readonly Partial<HazardItem>[] = []) => items.map(({ id }) => id).join();

/** A bill keeps its deadline as long as it names the same hazards; else the days of their standard begin today. */
export const standardDeadline: NonNullable<BillFeature['standardDeadline']> = (items, stored) => {
  const days = isSettled() && fewestDays(items);
  if (!days) return undefined;
  const { lastRectificationDate: deadline, lurkingPerilItems } = stored;
  if (deadline && idsOf(items) === idsOf(lurkingPerilItems)) return { days, date: deadline, isStored: true };
  const { dayOffset = 0 } = TenantCustomConfig.commonCustomConfig().dateConfig;
  return { days, date: dayFromToday(days - dayOffset).getTime(), isStored: false };
};

/** A bill has one deadline, so hazards that need different ones can't share it. */
export const refuseDifferentDays = (items: readonly Partial<HazardItem>[]): string | undefined => {
  const days = new Set(items.map(({ lastRectificationDate }) => toDays(lastRectificationDate)));
  return isSettled() && days.size > 1 ? t('所选检查项规定整改时限不一致，请重新编辑！') : undefined;
};

/** Loads bills with what the catalogue says now of their hazards: they may hold an older standard, or names alone. */
export const withCurrentStandards = (feature: BillFeature): BillFeature => ({
  ...feature,
  loadBill: async (...bill) => {
    const detail = await feature.loadBill(...bill);
    const items = detail?.inspectionInfo?.lurkingPerilItems;
    if (!detail || !items?.length || !isSettled()) return detail;
    const current = await getSafetyLurkingPerilItemBatch(items);
    const lurkingPerilItems = items.map((item) => current.find((one) => sameId(one?.id, item.id)) ?? item);
    // Whether the deadline stays is said anew with each submission.
    return { ...detail, inspectionInfo: { ...detail.inspectionInfo, lurkingPerilItems, isEntity: undefined } };
  },
});
