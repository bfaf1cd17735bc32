import { readdirSync } from 'node:fs';
import { basename, join } from 'node:path';

/**
 * Loads all modules of a folder and its subfolders, except index files and tests, sorted by name. A new module
 * therefore needs no entry in a list.
 */
export function loadFolder<T>(folder: string): { name: string; module: T }[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map((path) => ({ path, name: basename(path, '.ts') }))
    .filter(({ path, name }) => /^\w+\.ts$/.test(basename(path)) && name !== 'index')
    .sort((a, b) => (a.name < b.name ? -1 : 1))
    .map(({ path, name }) => ({ name, module: require(join(folder, path)) as T }));
}
