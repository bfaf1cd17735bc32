/*
 * Renders a news page from a stored menu and checks which address its news are requested from. The
 * menu exists only for organisation 2001, so the page has to find it either through the current
 * project or through the organisation in its route.
 */
import '#/platform/testing/browserStorage';
import { render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import { getNews } from '#/services/dashboards/news';
import { NewModalPage } from './mainPages';
import { NewsScrollView } from './news/newsViews';

jest.mock('#/services/dashboards/news');
// These need native code.
jest.mock('@animatereactnative/marquee', () => ({}));
jest.mock('./Slides', () => ({}));

// In the second case the current project is 2002, which has no menu here, so only the route
// parameter leads to the right one.
test.each<[string, string, object]>([
  ['in the menu of a project', '2001', { menuId: 'page', menuUpdate: 0 }],
  [
    'opened from the menu of another organisation',
    '2002',
    { route: { params: { menuId: 'page', organisation: '2001' } } },
  ],
])('a news page %s shows the news of that menu', async (_where, project, props) => {
  storage.saveProject(project, '');
  // The menu entry names its view by type, so the view must be registered under the same name.
  storage.views = { NewsScrollView };
  const list = { id: 'list', name: '公告', type: 'NewsScrollView', moduleCode: 'News' };
  storage.setActionRightsAll('2001', {
    availableMenus: [{ page: { id: 'page', name: '资讯', children: ['list'] }, list }],
    availableModules: [{ News: { id: 'news', name: '公告', code: 'News', extData: { baseUrl: '/news/2001' } } }],
    onlineOnlyMenus: [{}],
  });
  // The reply repeats the requested path as the message, which makes the path visible on the
  // screen.
  jest.mocked(getNews).mockImplementation(async (path) => [{ messageContent: path }]);
  await render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <NewModalPage navigation={storage as never} {...props} />
    </SafeAreaInsetsContext>,
  );
  expect(await screen.findByText('/news/2001')).toBeTruthy();
});
