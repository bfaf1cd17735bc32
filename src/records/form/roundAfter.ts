import type { Id } from '#/core/ids';
import { unseenPrefix } from '#/transport/localIds';

/** Names the round of a record by the newest of these steps. Undefined if this device does not have that step. */
export const roundAfter = (steps: readonly { id?: Id }[] = []): Id | undefined => {
  const id = steps.at(-1)?.id ?? 0;
  return String(id).startsWith(unseenPrefix) ? undefined : id;
};
