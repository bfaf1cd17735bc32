/*
 * Checks that the list requests nothing while `InOwnProject` is false, and loads once for the
 * user's own project when it turns true. The mocked `getDataList` writes the requested `deptId`
 * into the record's description, so the text on the screen tells which project was asked for.
 */
import '#/platform/testing/browserStorage';
import { render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { applyMiddleware, combineReducers, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { storage } from '#/core/session';
import { type AppDispatch, moduleDataReducer } from '#/core/state';
import { InOwnProject } from '#/platform/inOwnProject';
import * as requests from '#/transport/restPlaceholders';
import { GroupDataListView } from './GroupDataListView';

test('a list that appears below a message about another project loads its own records when the user is back', async () => {
  storage.saveLastTenant('101');
  storage.saveLocalConfig({ orgId: '2001', orgType: 'PROJECT' }, '101');
  storage.saveProject('2001', '滨江花园一期');
  const load = jest.spyOn(requests, 'getDataList').mockImplementation(async (_url, params) => {
    const description = `项目 ${Object(params).deptId}`;
    return { data: { content: [{ id: 7, description }], last: true } } as never;
  });
  const store = createStore(combineReducers({ moduleDataReducer }), applyMiddleware<AppDispatch>(thunk));
  const list = (isOwnProject: boolean) => (
    <Provider store={store}>
      <InOwnProject value={isOwnProject}>
        <GroupDataListView viewConfig={{ baseUrl: '/patrols' }} />
      </InOwnProject>
    </Provider>
  );
  storage.setTempProjectInfo('101', { orgId: '2002', orgType: 'PROJECT', name: '云溪谷' });
  const { rerender } = render(list(false));
  expect(load).not.toHaveBeenCalled();
  // Comes before the rerender, because the list reads the project from storage at the moment it
  // loads.
  storage.resetTempProjectInfo();
  rerender(list(true));
  expect(await screen.findByText(/项目 2001/)).toBeTruthy();
  // The first render must not have left a load behind, and the rerender must start just one.
  expect(load).toHaveBeenCalledTimes(1);
});
