import { stateTag } from '#/core/tokens';
import { emit, ownTopic } from '#/platform/events';

/** The steps of a sample. Its evaluations and its states have the same names. */
export const SAMPlE_PROJECT_EVALUATION_SELF = 'SELF';
export const SAMPlE_PROJECT_EVALUATION_REVIEWER = 'REVIEWER';
export const SAMPlE_PROJECT_EVALUATION_RESPONSIBLE = 'RESPONSIBLE';
const PASSED = 'PASSED';

/** The types of quality bills that can be created from an evaluation. */
export const SAMPlE_PROJECT_TYPE_CONNECT_INSPECTION = 'INSPECTION';
export const SAMPlE_PROJECT_TYPE_CONNECT_PRACTICE = 'PRACTICE';

export const states: Record<string, { name: string; meaning: keyof typeof stateTag }> = {
  [SAMPlE_PROJECT_EVALUATION_SELF]: { name: '待自评', meaning: 'waiting' },
  [SAMPlE_PROJECT_EVALUATION_REVIEWER]: { name: '待点评', meaning: 'waiting' },
  [SAMPlE_PROJECT_EVALUATION_RESPONSIBLE]: { name: '待验收', meaning: 'waiting' },
  [PASSED]: { name: '已通过', meaning: 'done' },
};

/** The label and the colours of a sample's state. */
export const stateOf = (state = '') => {
  const { name = '', meaning = 'draft' } = states[state] ?? {};
  return { name, colours: stateTag[meaning] };
};

/** Published when a sample was evaluated. */
export const SAMPLES_CHANGED = ownTopic('SAMPLES_CHANGED');

export const samplesChanged = (): void => {
  emit(SAMPLES_CHANGED);
  emit('MY_TO_DO_LIST');
};
