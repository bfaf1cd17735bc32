/*
 * Gives a component a function that deletes one record. The request runs inside `perform`, which
 * tells the user of a failure and returns false, so the steps after it run on success alone.
 */
import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { AppDispatch } from '#/core/state';
import { writeBill } from '#/services/bills/write';
import { moduleDataChanged } from '#/services/moduleData';
import { PATROL, patrolPath } from '#/services/patrols';
import { perform } from '..';
import { showSubmitted } from '../form/showSubmitted';

/** Deletes a record, or queues the deletion if there is no network, and updates all lists. */
export function usePatrolRemoval() {
  const dispatch = useDispatch<AppDispatch>();
  return async (inspectionType: string, id: Id, onGone?: () => void, words = ''): Promise<void> => {
    const title = t('删除单据');
    // `perform` returns just a boolean, so the closure keeps the reply here for `showSubmitted`,
    // which has to tell a queued deletion from a finished one.
    let reply: { isQueued?: boolean } = {};
    const remove = async () => {
      reply = await writeBill(patrolPath(storage.loadProject(), inspectionType, id), {
        method: 'DELETE',
        waiting: { formId: id, dataType: PATROL, taskName: title, title, content: words },
      });
    };
    if (!(await perform(remove, { busy: t('正在执行'), failed: t('删除失败！') }))) return;
    showSubmitted(reply, t('删除成功'));
    dispatch(moduleDataChanged(true));
    onGone?.();
  };
}
