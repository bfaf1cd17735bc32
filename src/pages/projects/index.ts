import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { composeResetReducer } from '#/core/state';
import { projects as slice } from './reducer';

export const projects = {
  pages: { ProjectsPage: lazyPage(() => import('./ProjectsPage')) },
  views: {},
  reducers: composeResetReducer({ projects: slice }, 'PROJECTS'),
} satisfies FeatureRegistry;
