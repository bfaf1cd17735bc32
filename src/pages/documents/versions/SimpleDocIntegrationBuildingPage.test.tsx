/*
 * Renders the building page against the local test server, for a version without an integration,
 * and expects the message that none was started yet. Login and the choice of tenant and project
 * come first, because the page reads the project from the session.
 */
import { render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside the function, so they are evaluated only when it is called.
 */
const load = () => ({
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  Page: (require('./SimpleDocIntegrationBuildingPage') as typeof import('./SimpleDocIntegrationBuildingPage')).default,
});

const { server, client } = clientAndServer(load);

test('a version whose models were never integrated says so, even if the server has no list of its buildings', async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
  // Registered before rendering, so that a request for the list would already meet the 404.
  await server.fail('/construct-model/model/:projectId/models/versions/:versionId/integrations/lastSuccess', {
    status: 404,
  });
  const params = { item: { versionItem: { versionId: '500' }, moduleCode: 'Demo_Model_For_Mobile' } };
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <client.Page {...({ navigation: {}, route: { params } } as Parameters<typeof client.Page>[0])} />
    </SafeAreaInsetsContext>,
  );
  expect(await screen.findByText('暂未发起集成模型')).toBeTruthy();
});
