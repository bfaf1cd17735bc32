import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Route } from '../router';

const testOnly = 'testHelpers.ts';

/** Takes in every file of this folder: a new domain is one new file that exports its `routes`. */
export function loadRoutes(test: boolean): Route[] {
  return readdirSync(__dirname)
    .filter((name) => /^\w+\.ts$/.test(name) && name !== 'index.ts' && (test || name !== testOnly))
    .flatMap((name) => (require(join(__dirname, name)) as { routes: Route[] }).routes);
}
