import type { ReactNode } from 'react';
import { findPageByKey } from '#/core/lookup';
import type { MenuGroups } from '#/shell/menu';
import type { MainPageProps } from '#/shell/menu/mainPage';
import { BarItems } from '#/widgets/header/BarItems';
import { ProjectMainPage } from './ProjectMainPage';

/** A page with the sections of a menu and a plain title. */
class ProjectMenuPage extends ProjectMainPage {
  addDefaults(groups: MenuGroups): MenuGroups {
    return { ...super.addDefaults(groups), headers: [], leftBarItems: [], footers: [] };
  }

  sectionTitle(): undefined {
    return undefined;
  }

  renderDefaultTitle(): ReactNode {
    return <BarItems.TitleBarItem text={this.props.route?.params?.title} />;
  }
}

/** If the page has no menu, it is the list of projects. */
export function ProjectPage(props: MainPageProps) {
  const hasMenu = props.menuId ?? props.route?.params?.menuId;
  const Choice = hasMenu ? undefined : findPageByKey('ProjectsPage');
  return Choice ? <Choice {...props} /> : <ProjectMenuPage {...props} />;
}
