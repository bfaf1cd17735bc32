import { type HomeProps, HomeTabPage } from './HomeTabPage';
import { homeKinds } from './kinds';

/** The home page after the user has first chosen a project. */
export const HomePage = (props: HomeProps) => <HomeTabPage {...props} kind={homeKinds.firstHome} />;

export const ProjectHomePage = (props: HomeProps) => <HomeTabPage {...props} kind={homeKinds.projectHome} />;

export const EnterpriseHomePage = (props: HomeProps) => <HomeTabPage {...props} kind={homeKinds.enterpriseHome} />;
