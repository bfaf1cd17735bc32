import { useEffect, useState } from 'react';
import { logError } from '#/core/log';
import type { RecordFormParams } from '#/records/form/useRecordForm';

/** Puts back what a form took along that waits for a network, so that it is corrected as it was made. */
export function useReopened<About>({ reopened }: RecordFormParams, putBack: (about: About) => Promise<void>): boolean {
  const [about] = useState(reopened?.about as About | undefined);
  const [run] = useState(() => putBack);
  const [isBack, setIsBack] = useState(!about);
  useEffect(() => {
    if (!about) return;
    run(about)
      .catch((error) => logError('a waiting measurement', error))
      .finally(() => setIsBack(true));
  }, [about, run]);
  return isBack;
}
