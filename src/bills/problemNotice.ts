import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { BillInfo } from '#/services/bills';
import type { Notice } from '#/services/bills/notices';

/** The notice that updates the problem of an outside firm from which a bill was created. Undefined if there is none. */
export const problemNotice = (
  { sourceModuleCode, sourceExtData }: Pick<BillInfo, 'sourceModuleCode' | 'sourceExtData'>,
  now: NonNullable<Notice['problem']>['now'],
  ifClosed?: string,
): Notice | undefined => {
  if (!sourceModuleCode || !sourceExtData) return undefined;
  try {
    const { id }: { id?: Id } = Object(JSON.parse(sourceExtData));
    return id ? { problem: { id, now, ifClosed } } : undefined;
  } catch (error) {
    logError('problem of an outside firm', error);
    return undefined;
  }
};
