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

/**
 * In some editions the user cannot choose the deadline of a hazard, because the standard of the checked items
 * determines it.
 */
const isSettled = () => EditionConfig.safetyForceUseStandard() && hasStandards();

const idsOf = (items: readonly Partial<HazardItem>[] = []) => items.map(({ id }) => id).join();

/** A bill keeps its deadline as long as its hazards stay the same. Otherwise the days of their standard start today. */
export const standardDeadline: NonNullable<BillFeature['standardDeadline']> = (items, stored) => {
  const days = isSettled() && fewestDays(items);
  if (!days) return undefined;
  const { lastRectificationDate: deadline, lurkingPerilItems } = stored;
  if (deadline && idsOf(items) === idsOf(lurkingPerilItems)) return { days, date: deadline, isStored: true };
  const { dayOffset = 0 } = TenantCustomConfig.commonCustomConfig().dateConfig;
  return { days, date: dayFromToday(days - dayOffset).getTime(), isStored: false };
};

/** A bill has only one deadline, so it cannot contain hazards with different ones. */
export const refuseDifferentDays = (items: readonly Partial<HazardItem>[]): string | undefined => {
  const days = new Set(items.map(({ lastRectificationDate }) => toDays(lastRectificationDate)));
  return isSettled() && days.size > 1 ? t('所选检查项规定整改时限不一致，请重新编辑！') : undefined;
};

/**
 * Loads bills with the current catalogue entries of their hazards. The bills may contain an older standard, or only
 * names.
 */
export const withCurrentStandards = (feature: BillFeature): BillFeature => ({
  ...feature,
  loadBill: async (...bill) => {
    const detail = await feature.loadBill(...bill);
    const items = detail?.inspectionInfo?.lurkingPerilItems;
    if (!detail || !items?.length || !isSettled()) return detail;
    const current = await getSafetyLurkingPerilItemBatch(items);
    const lurkingPerilItems = items.map((item) => current.find((one) => sameId(one?.id, item.id)) ?? item);
    // Each submission states again whether the deadline stays.
    return { ...detail, inspectionInfo: { ...detail.inspectionInfo, lurkingPerilItems, isEntity: undefined } };
  },
});
