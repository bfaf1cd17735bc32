import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const folder = join(__dirname, '..');

/** The modules outside the offline store that it imports. */
const importsFromOutside = (): string[] => {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(
    (name) => /\.ts$/.test(name) && !/\.test\.ts$|^(testing|fileTasks)/.test(name),
  );
  const sources = files.map((name) => readFileSync(join(folder, name), 'utf8')).join('\n');
  return [
    ...new Set(
      [...sources.matchAll(/^(?:import(?! type)|export) [^;]*?from '(#[^']+)';/gm)].map((found) => found[1] ?? ''),
    ),
  ];
};

/**
 * Loads the offline store again, as after a restart of the client: only the data on the device is left. All modules
 * below it stay loaded, which makes hundreds of restarts affordable.
 */
export const restarter = () => {
  const outside = importsFromOutside().map((name) => [name, jest.requireActual(name) as unknown] as const);
  return () => {
    jest.resetModules();
    for (const [name, loaded] of outside) jest.doMock(name, () => loaded);
    return {
      ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
      ...(require('../waitingForms') as typeof import('../waitingForms')),
      ...(require('../projectQueues/formPages') as typeof import('../projectQueues/formPages')),
      ...(require('../projectQueues') as typeof import('../projectQueues')),
      ...(require('../clearCache') as typeof import('../clearCache')),
      ...(require('../projectState') as typeof import('../projectState')),
      ...(require('../storedReplies') as typeof import('../storedReplies')),
      ...(require('../dataFolders') as typeof import('../dataFolders')),
    };
  };
};
