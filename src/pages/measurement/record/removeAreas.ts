import { removal, runAction } from '#/pages/common/records/recordActions';
import type { MeasureArea } from '#/services/measurement';
import { isMeasured } from '../judging';

/** Asks first where readings would go with the areas. */
export const removeAreas = (areas: readonly { area: MeasureArea }[], remove: () => void): void => {
  if (areas.some(({ area }) => area.areaRecords?.some(isMeasured))) runAction(removal(remove));
  else remove();
};
