import { useEffect, useState } from 'react';
import { logError } from '#/core/log';
import { useIsOpen } from '#/platform/useIsOpen';
import { useLatest } from '#/platform/useLatest';
import { AccountInfoCache } from '#/services/account/accountCache';

/** Hands over the password that the device remembers for the account with which the page has opened. */
export function useRememberedPassword(account: string, fillIn: (password: string) => void): void {
  // After a refusal both fields keep what was typed.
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
