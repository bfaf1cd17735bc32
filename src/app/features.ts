import type { FeatureRegistry } from '#/core/registry';
import { common } from '#/pages/common';
import { camera } from '#/pages/common/camera';
import { forms } from '#/pages/common/forms';
import { media } from '#/pages/common/media';
import { people } from '#/pages/common/people';
import { designStatistics } from '#/pages/designStatistics';
import { drawers } from '#/pages/drawers';
import { home } from '#/pages/home';
import { login } from '#/pages/login';
import { projects } from '#/pages/projects';
import { quality } from '#/pages/quality';
import { settings } from '#/pages/settings';
import { tenants } from '#/pages/tenants';
import { web } from '#/pages/web';
import { testPages } from './testPages';

/** Every feature of the client. A later one wins on equal names. */
export const features: FeatureRegistry[] = [
  common,
  camera,
  forms,
  media,
  people,
  login,
  tenants,
  home,
  projects,
  web,
  drawers,
  settings,
  quality,
  designStatistics,
  testPages,
];
