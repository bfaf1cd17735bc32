import { useState } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type FormNavigation, leaveQuestions, useLeaveQuestion } from '#/forms/engine';
import { projectQueues } from '#/offline/projectQueues';
import type { ReopenedForm } from '#/offline/projectQueues/formPages';
import { savedBill } from './useMeasurement';

const question = () => ({ ...leaveQuestions.leaving(), text: t('单据已修改，需要重新提交！') });

/**
 * A submitted measurement or review becomes a draft when the user opens it from the queue and corrects a reading. This
 * asks before the user leaves without submitting it again.
 */
export function useSubmitReminder(billId: Id, navigation: FormNavigation, reopened?: ReopenedForm): void {
  const [correction] = useState(() => {
    const isDraft = () => Boolean(reopened && projectQueues().formDataTask.findTask(reopened.submitKey)?.isDraft);
    let isExpected = isDraft();
    return {
      // The bill is closed once it is submitted or deleted.
      isChanged: () => !isExpected && isDraft() && savedBill(billId) !== undefined,
      isSending: () => false,
      markFinished: () => {
        isExpected = true;
      },
    };
  });
  useLeaveQuestion(correction, navigation, question);
}
