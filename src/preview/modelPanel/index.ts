import { hideModelPannel, showModelPannelByView } from './sidePanel';

export { type ChosenPart, ModelAttributePanel, showModelAttribute } from './attributes/ModelAttributePanel';
export { IntegrateTreeBuilder } from './IntegrateTreeBuilder';
export { ModelTreeBuilder } from './ModelTreeBuilder';
export { PanelHeader } from './PanelHeader';
export { usePanelPlace } from './sidePanel';

/** The panel beside a model, for pages that show their own content in it. */
export const ModelPannel = { showModelPannelByView, hideModelPannel };
