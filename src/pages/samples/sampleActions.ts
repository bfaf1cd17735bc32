import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import type { RecordAction } from '#/records';
import type { Sample } from '#/services/samples';
import { sampleStep } from './sampleStep';

/** The user's next action for a sample, for its card and its page. */
export function sampleActions(navigation: MaybeNavigator, sample: Sample, projectId: Id): RecordAction[] {
  const step = sampleStep(sample);
  if (!step) return [];
  const open = () => storage.pushNext(navigation, step.page, { projectId, id: sample.id, ...step.params });
  return [{ text: t(step.text), tone: 'main', onPress: open }];
}
