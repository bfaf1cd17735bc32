import { rmSync } from 'node:fs';

/** Jest loads this file twice, once for each end of the run. */
const shared = globalThis as { phoneEnds?: (() => Promise<void>)[] };
shared.phoneEnds ??= [];
export const atTheEnd = shared.phoneEnds;

export default async function cleanUp() {
  for (const end of atTheEnd) await end();
  rmSync(process.env.PHONE_DISKS ?? '', { recursive: true, force: true });
}
