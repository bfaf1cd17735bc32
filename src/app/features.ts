import type { FeatureRegistry } from '#/core/registry';
import { common } from '#/pages/common';
import { camera } from '#/pages/common/camera';
import { media } from '#/pages/common/media';
import { drawers } from '#/pages/drawers';
import { home } from '#/pages/home';
import { login } from '#/pages/login';
import { projects } from '#/pages/projects';
import { settings } from '#/pages/settings';
import { tenants } from '#/pages/tenants';
import { web } from '#/pages/web';
import { testPages } from './testPages';

/** Every feature of the client. A later one wins on equal names. */
export const features: FeatureRegistry[] = [
  common,
  camera,
  media,
  login,
  tenants,
  home,
  projects,
  web,
  drawers,
  settings,
  testPages,
];
