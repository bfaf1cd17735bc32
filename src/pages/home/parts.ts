/** The home pages with their parts. They are loaded together. */
export { EnterpriseHomePage, HomePage, ProjectHomePage } from './frame/HomePages';
export { JumpLoadingPage } from './frame/JumpLoadingPage';
export { EnterpriseMainPage, EnterpriseMainPageV5 } from './main/EnterpriseMainPage';
export { MainPage } from './main/MainPage';
export { ProjectMainPage, ProjectMainPageV5 } from './main/ProjectMainPage';
export { ProjectPage } from './main/ProjectPage';
export {
  H5MainPage,
  H5MainPageL,
  H5MainPageLR,
  H5MainPageLTR,
  H5MainPageR,
  H5MainPageT,
  H5ProjectPage,
  LayoutMainPage,
} from './main/WebMainPages';
export { MissionsPage, SubscribesPage } from './mine/EmptyPages';
export { MinePage } from './mine/MinePage';
export * from './sections/parts';
