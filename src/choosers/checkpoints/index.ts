export { BuildingUnitPopupView } from './BuildingUnitPopupView';
export { CheckpointTreeView } from './CheckpointTreeView';
export type { CheckpointNode } from './catalogue';
export { type BillType, type CheckpointConfig, loadCheckpoints, openStandards } from './picker';
export { GroupRow, ItemAction, ItemRow, StandardsAction } from './rows';
export { StandardView } from './StandardView';
