import { rmSync } from 'node:fs';

/** Jest loads this file twice, at the start and at the end of the run, so the list is global. */
const shared = globalThis as { phoneEnds?: (() => Promise<void>)[] };
shared.phoneEnds ??= [];
export const atTheEnd = shared.phoneEnds;

export default async function cleanUp() {
  for (const end of atTheEnd) await end();
  rmSync(process.env.PHONE_DISKS ?? '', { recursive: true, force: true });
}
