import { DOCTYPE_DRAWING, DOCTYPE_MODEL } from '#/core/constants';

/** The kinds of files: how each is shown, by which page, and in which field a form stores a place on it. */
export const fileKinds = {
  model: {
    docType: DOCTYPE_MODEL,
    type: 'relevant_model',
    page: 'RelevantModlePage',
    change: '更换模型',
    field: 'relevantModel',
  },
  drawing: {
    docType: DOCTYPE_DRAWING,
    type: 'relevant_drawing',
    page: 'RelevantBlueprintPage',
    change: '更换图纸',
    field: 'relevantBlueprint',
  },
  /** Several models shown as one. */
  integration: {
    docType: DOCTYPE_MODEL,
    type: 'integration',
    page: 'RelevantIntegrateModelPage',
    change: '更换模型',
    field: 'relevantIntegrateModel',
  },
} as const;
