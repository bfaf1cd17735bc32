import { NavigationContext } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/events') as typeof import('#/platform/events')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/shell/menu/useItemEntry') as typeof import('#/shell/menu/useItemEntry')),
  ...(require('./SectionTaskApprovalView') as typeof import('./SectionTaskApprovalView')),
}));

test('the card still counts the tasks of its own project while a task of another one is open above it', async () => {
  const { storage, MenuOrganisation, SectionTaskApprovalView } = client;
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
  const navigation = { isFocused: () => true, addListener: () => () => undefined };
  render(
    <NavigationContext.Provider value={navigation as any}>
      <MenuOrganisation value={storage.loadProject()}>
        <SectionTaskApprovalView navigation={navigation as any} menuItem={{ name: '待办任务', children: [] }} />
      </MenuOrganisation>
    </NavigationContext.Provider>,
  );
  await screen.findByText('3项');
  storage.setTempProjectInfo('101', { orgId: '2002', orgType: 'PROJECT', name: '滨江花园二期' });
  client.emit('TASK_APPROVAL_LIST_MAIN');
  await act(() => new Promise((done) => setTimeout(done, 200)));
  expect(screen.getByText('3项')).toBeTruthy();
});
