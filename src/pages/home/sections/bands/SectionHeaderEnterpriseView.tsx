import { SectionHeaderDefaultView } from './SectionHeaderDefaultView';

/** The band of the enterprise level, which has no project to name. */
export class SectionHeaderEnterpriseView extends SectionHeaderDefaultView {
  getViewHeight(): number {
    return 72;
  }

  renderProjectItemView(): null {
    return null;
  }
}
