import { useEffect } from 'react';
import { logError } from '#/core/log';
import { dropReadings, keepReadings } from '../bill/keptReadings';
import type { ItemInput } from './ItemInput';

/**
 * Stores every change on the device at once, so that at most the last key press is lost if the client ends. Writes run
 * one after the other. Saved or discarded readings are removed.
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
