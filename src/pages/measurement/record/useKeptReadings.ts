import { useEffect } from 'react';
import { logError } from '#/core/log';
import { dropReadings, keepReadings } from '../bill/keptReadings';
import type { ItemInput } from './ItemInput';

/**
 * Writes every change to the device at once, one write after the other, so that whatever ends the client takes no more
 * than the last key press. Readings that were saved or given up go from there.
 */
export function useKeptReadings(input: ItemInput, key: string): void {
  useEffect(() => {
    let isWriting = false;
    let isLate = false;
    const write = async () => {
      if (isWriting) {
        isLate = true;
        return;
      }
      isWriting = true;
      do {
        isLate = false;
        await (input.isChanged ? keepReadings(key, input.toRecord()) : dropReadings(key)).catch((error) =>
          logError('readings on the device', error),
        );
      } while (isLate);
      isWriting = false;
    };
    return input.subscribe(() => void write());
  }, [input, key]);
}
