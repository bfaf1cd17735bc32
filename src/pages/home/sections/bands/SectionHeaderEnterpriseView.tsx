import type { ReactNode } from 'react';
import { View } from 'react-native';
import { SectionHeaderDefaultView } from './SectionHeaderDefaultView';

/** The band of the enterprise's home page. It has no project name. */
export class SectionHeaderEnterpriseView extends SectionHeaderDefaultView {
  getViewHeight(): number {
    return 72;
  }

  renderProjectItemView(): null {
    return null;
  }

  renderTenantItemView(): ReactNode {
    const name = super.renderTenantItemView();
    return (
      name && (
        <View role="heading" aria-level={1}>
          {name}
        </View>
      )
    );
  }
}
