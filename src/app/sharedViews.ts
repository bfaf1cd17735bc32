export { ActionSheetSelectView } from '#/choosers/ActionSheetSelectView';
export { SiteSelectView } from '#/choosers/places/SiteSelectView';
export { ResultView } from '#/records/ResultView';
