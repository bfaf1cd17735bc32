export { SiteSelectView } from '../sites/SiteSelectView';
export { ActionSheetSelectView } from './ActionSheetSelectView';
export { ResultView } from './ResultView';
