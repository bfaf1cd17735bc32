/*
 * Two home pages that use the session's enterprise as their project id and show one default header
 * when the menu has none; the second differs only in its look.
 */
import { storage } from '#/core/session';
import type { MenuGroups } from '#/shell/menu';
import { BaseMainPage, newerLook } from '#/shell/menu/mainPage';
import { orDefault } from './ProjectMainPage';

/** The home page of the enterprise level. */
export class EnterpriseMainPage extends BaseMainPage {
  loadProjectId(): string {
    return storage.enterprise;
  }

  addDefaults(groups: MenuGroups): MenuGroups {
    return { ...groups, headers: orDefault(groups.headers, { type: 'SectionHeaderEnterpriseView' }) };
  }
}

export class EnterpriseMainPageV5 extends EnterpriseMainPage {
  look() {
    return newerLook;
  }
}
