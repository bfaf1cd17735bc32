import { readdirSync } from 'node:fs';
import { join } from 'node:path';

/** All modules of a folder but its index and tests, so that a new domain is one new file and no list to keep. */
export function loadFolder<T>(folder: string): { name: string; module: T }[] {
  return readdirSync(folder)
    .filter((file) => /^\w+\.ts$/.test(file) && file !== 'index.ts')
    .sort()
    .map((file) => ({ name: file.slice(0, -3), module: require(join(folder, file)) as T }));
}
