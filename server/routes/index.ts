import { loadFolder } from '../loadFolder';
import type { Route } from '../router';

/** The routes of every file in this folder; those that steer the server are for tests alone. */
export const loadRoutes = (test: boolean): Route[] =>
  loadFolder<{ routes: Route[] }>(__dirname)
    .filter(({ name }) => test || name !== 'testControl')
    .flatMap(({ module }) => module.routes);
