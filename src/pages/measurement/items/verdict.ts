import { color, stateTag } from '#/core/tokens';
import type { Verdict } from '#/services/measurement';

/** For burst points, which are outside even the looser range. */
const burst = { text: color.white, ground: '#8A0000' };
/** Darker than the other colours, for users who can hardly distinguish red from green. */
const failed = { text: color.white, ground: stateTag.act.text };

/** The colours of a reading, depending on its result. */
export const verdictColours = (isOk: Verdict | undefined, isBurstPoint = false): { text: string; ground: string } => {
  if (isBurstPoint) return burst;
  return isOk === true ? stateTag.done : isOk === false ? failed : stateTag.draft;
};

/** The colour of a reading without a coloured background. */
export const readingColour = (isOk: Verdict | undefined, isBurstPoint = false): string => {
  if (typeof isOk !== 'boolean') return color.text;
  return isOk ? stateTag.done.text : isBurstPoint ? burst.ground : stateTag.act.text;
};
