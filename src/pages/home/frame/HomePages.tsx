import { type HomeProps, HomeTabPage } from './HomeTabPage';
import { homeKinds } from './kinds';

/** The home after the first choice of a project. */
export const HomePage = (props: HomeProps) => <HomeTabPage {...props} kind={homeKinds.firstHome} />;

export const ProjectHomePage = (props: HomeProps) => <HomeTabPage {...props} kind={homeKinds.projectHome} />;

export const EnterpriseHomePage = (props: HomeProps) => <HomeTabPage {...props} kind={homeKinds.enterpriseHome} />;
