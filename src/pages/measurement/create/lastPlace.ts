import { makeShared } from '../bill/shared';
import type { ChosenBefore } from './basicFields';

/** Where and what the user was about to measure. Until that is submitted, the next bill begins there. */
export const lastPlace = makeShared<ChosenBefore>();
