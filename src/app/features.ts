import type { FeatureRegistry } from '#/core/registry';
import { album } from '#/pages/album';
import { common } from '#/pages/common';
import { camera } from '#/pages/common/camera';
import { forms } from '#/pages/common/forms';
import { media } from '#/pages/common/media';
import { people } from '#/pages/common/people';
import { signature } from '#/pages/common/signature';
import { trees } from '#/pages/common/trees';
import { dashboards } from '#/pages/dashboards';
import { documents } from '#/pages/documents';
import { drawers } from '#/pages/drawers';
import { fixedPoints } from '#/pages/fixedPoints';
import { hazards } from '#/pages/hazards';
import { home } from '#/pages/home';
import { inspectionForms } from '#/pages/inspectionForms';
import { login } from '#/pages/login';
import { markups } from '#/pages/markups';
import { materials } from '#/pages/materials';
import { measurement } from '#/pages/measurement';
import { meeting } from '#/pages/meeting';
import { messages } from '#/pages/messages';
import { models } from '#/pages/models';
import { offline } from '#/pages/offline';
import { offlineHub } from '#/pages/offlineHub';
import { offlineModels } from '#/pages/offlineModels';
import { patrol } from '#/pages/patrol';
import { periodic } from '#/pages/periodic';
import { plans } from '#/pages/plans';
import { progress } from '#/pages/progress';
import { projectSetup } from '#/pages/projectSetup';
import { projects } from '#/pages/projects';
import { quality } from '#/pages/quality';
import { safety } from '#/pages/safety';
import { samples } from '#/pages/samples';
import { search } from '#/pages/search';
import { settings } from '#/pages/settings';
import { siteRecords } from '#/pages/siteRecords';
import { statistics } from '#/pages/statistics';
import { tasks } from '#/pages/tasks';
import { tenants } from '#/pages/tenants';
import { web } from '#/pages/web';
import { trial } from '#/trial';

/** Every feature of the client, by name. No two of them may register a page, view or state slice under one name. */
export const features: FeatureRegistry[] = [
  album,
  camera,
  common,
  ...dashboards,
  documents,
  drawers,
  fixedPoints,
  forms,
  hazards,
  home,
  inspectionForms,
  login,
  markups,
  materials,
  measurement,
  media,
  meeting,
  messages,
  models,
  offline,
  offlineHub,
  offlineModels,
  patrol,
  people,
  periodic,
  plans,
  progress,
  projectSetup,
  projects,
  quality,
  safety,
  samples,
  search,
  settings,
  signature,
  siteRecords,
  statistics,
  tasks,
  tenants,
  trees,
  trial,
  web,
];
