import { useEffect, useState } from 'react';
import { logError } from '#/core/log';
import { useIsOpen } from '#/platform/useIsOpen';
import { useLatest } from '#/platform/useLatest';
import { AccountInfoCache } from '#/services/account/accountCache';

/** Fills in the stored password for the account with which the page was opened. */
export function useRememberedPassword(account: string, fillIn: (password: string) => void): void {
  // Use only the first account, since after a refused login the fields keep their values.
  const [first] = useState(account);
  const isOpen = useIsOpen();
  const latest = useLatest(fillIn);
  useEffect(() => {
    new AccountInfoCache().getCurrentAccountInfo().then(
      (last) => {
        if (isOpen() && last?.value && last.key === first) latest.current(last.value);
      },
      (error: unknown) => logError('getCurrentAccountInfo', error),
    );
  }, [first, isOpen]);
}
