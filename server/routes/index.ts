import { loadFolder } from '../loadFolder';
import type { Route } from '../router';

/** The routes of all files in this folder. Those for controlling the server are only added for tests. */
export const loadRoutes = (test: boolean): Route[] =>
  loadFolder<{ routes: Route[] }>(__dirname)
    .filter(({ name }) => test || name !== 'testControl')
    .flatMap(({ module }) => module.routes);
