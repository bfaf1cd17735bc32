import type { MeasureArea } from '#/services/measurement';
import { deleteAction, runAction } from '#/widgets/buttons/recordActions';
import { isMeasured } from '../judging';

/** Removes areas. Asks for confirmation if they contain readings. */
export const removeAreas = (areas: readonly { area: MeasureArea }[], remove: () => void): void => {
  if (areas.some(({ area }) => area.areaRecords?.some(isMeasured))) runAction(deleteAction(remove));
  else remove();
};
