import { storage } from '#/core/session';
import * as events from '#/services/events';
import { MessageTask } from '#/services/messages';
import type { MenuEntry, MenuNavigation } from '#/shell/menu';
import { reachesServer } from '#/transport/network/connection';

/** The differences between the home pages of a project and of the enterprise. */
export interface HomeKind {
  /** The organisation whose menu and rights the home page uses. */
  organisation(): string;
  /** Gives a menu with a single tab a second one for the user's own page. */
  addsOwnPage: boolean;
  /** Called once the home page is shown. */
  onOpen(navigation: MenuNavigation): void;
  reportTab(entry?: MenuEntry): void;
}

const reportProject = () => {
  events.eventsAppUseProjectAll();
  events.eventsAppUseProject({ projectId: storage.loadProject() });
};

const projectHome: HomeKind = {
  organisation: () => storage.loadProject(),
  addsOwnPage: false,
  onOpen: (navigation) => {
    storage.homeNavigation = navigation;
    reportProject();
  },
  reportTab: events.eventsIOProject,
};

/** The home page of a project chosen from the list, as long as the user has never changed the portal. */
const firstHome: HomeKind = {
  ...projectHome,
  addsOwnPage: true,
  onOpen: (navigation) => {
    projectHome.onOpen(navigation);
    MessageTask.clearInstance();
    if (reachesServer()) void MessageTask.taskInstance('message').updateMessage(() => undefined);
  },
};

const enterpriseHome: HomeKind = {
  organisation: () => storage.enterprise,
  addsOwnPage: false,
  onOpen: (navigation) => {
    storage.homeNavigation = navigation;
    storage.enterpriseHomeNavigation = navigation;
    events.eventsAppUseProjectAll();
  },
  reportTab: events.eventsIOEnterprise,
};

export const homeKinds = { projectHome, firstHome, enterpriseHome };
