/*
 * Builds the actions a user may take on one delivery: deletion if the rights check on its creator
 * passes, and the next step if `nextStep` returns one. A successful deletion first runs the
 * caller's callback and then signals the change through `facilitiesChanged`.
 */
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { deleteAction, perform, type RecordAction } from '#/records';
import { predicates } from '#/rights/predicates';
import { deleteFacility, type FacilityInfo } from '#/services/materials';
import { nextStep } from './nextStep';
import { facilitiesChanged } from './states';

async function remove({ id }: FacilityInfo, onDone?: () => void) {
  const texts = { done: t('删除成功'), failed: t('删除失败') };
  // Ends here if `perform` reports no success, so the page stays open and no change is signalled
  // for a delivery that still exists.
  if (!(await perform(() => deleteFacility(storage.loadProject(), id), texts))) return;
  onDone?.();
  facilitiesChanged();
}

/** The user's actions for a delivery, on its card or on its page. `close` is called once the record is deleted. */
export function facilityActions(navigation: MaybeNavigator, info: FacilityInfo, close?: () => void): RecordAction[] {
  const step = nextStep(info);
  return [
    ...(predicates.isEquipmentDelete(null, info.creatorId)
      ? [deleteAction(() => void remove(info, close), info.name)]
      : []),
    ...(step
      ? [
          {
            text: t(step.text),
            tone: 'main',
            onPress: () => storage.pushNext(navigation, step.page, step.params),
          } as const,
        ]
      : []),
  ];
}
