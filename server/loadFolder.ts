import { readdirSync } from 'node:fs';
import { basename, join } from 'node:path';

/**
 * All modules of a folder and those in it but its index and tests, so that a new domain is one new file and no list to
 * keep. They come in the order of their names, in whatever folder they lie.
 */
export function loadFolder<T>(folder: string): { name: string; module: T }[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map((path) => ({ path, name: basename(path, '.ts') }))
    .filter(({ path, name }) => /^\w+\.ts$/.test(basename(path)) && name !== 'index')
    .sort((a, b) => (a.name < b.name ? -1 : 1))
    .map(({ path, name }) => ({ name, module: require(join(folder, path)) as T }));
}
