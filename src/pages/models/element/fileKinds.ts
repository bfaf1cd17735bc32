import { DOCTYPE_MODEL } from '#/core/constants';
import { fileLists } from '#/preview/places';

/** The kinds of files: how each is shown, by which page, and in which field a form stores a place on it. */
export const fileKinds = {
  model: {
    ...fileLists.model,
    type: 'relevant_model',
    change: '更换模型',
    field: 'relevantModel',
  },
  drawing: {
    ...fileLists.drawing,
    type: 'relevant_drawing',
    change: '更换图纸',
    field: 'relevantBlueprint',
  },
  /** Several models shown as one. */
  integration: {
    docType: DOCTYPE_MODEL,
    type: 'integration',
    previewPage: 'RelevantIntegrateModelPage',
    change: '更换模型',
    field: 'relevantIntegrateModel',
  },
} as const;
