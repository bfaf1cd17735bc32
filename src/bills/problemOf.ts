import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { BillInfo } from '#/services/bills';

/** The problem of an outside firm from which a bill was made, if it was. */
export const problemOf = ({
  sourceModuleCode,
  sourceExtData,
}: Pick<BillInfo, 'sourceModuleCode' | 'sourceExtData'>): Id | undefined => {
  if (!sourceModuleCode || !sourceExtData) return undefined;
  try {
    return (JSON.parse(sourceExtData) as { id?: Id } | null)?.id;
  } catch (error) {
    logError('problem of an outside firm', error);
    return undefined;
  }
};
