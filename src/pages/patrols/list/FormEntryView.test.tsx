import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { combineReducers, legacy_createStore as createStore } from 'redux';
import { EditionConfig } from '#/core/edition';
import { RightsSet, storage } from '#/core/session';
import { moduleDataReducer, updateModuleData } from '#/core/state';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import * as pageRights from '#/rights/pageRights';
import { HeaderPlace } from '#/widgets/header/headerAction';
import { PageHeader } from '#/widgets/header/PageHeader';
import { FormEntryView } from './FormEntryView';

const module = { id: 5, name: '公司巡检', code: 'patrol', loaded: false };

test('the buttons of a record list appear with the rights, even if those are only loaded at the second attempt', async () => {
  let rights: string[] = [];
  jest.spyOn(storage, 'loadAuthority').mockImplementation(() => new RightsSet(rights));
  jest.spyOn(EditionConfig, 'hasPatrolInpspectionBatchAssignment').mockReturnValue(true);
  jest.spyOn(AuthorityUtil, 'getModuleInfoByMenuId').mockReturnValue(module);
  const load = jest.spyOn(pageRights, 'loadModuleRights').mockRejectedValue(new Error('offline'));
  const push = jest.spyOn(storage, 'pushNext').mockReturnValue(undefined);

  const store = createStore(combineReducers({ moduleDataReducer }));
  render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
        <HeaderPlace>
          <PageHeader title="巡检记录" />
          <FormEntryView menuId={126} dataKey="patrols" />
        </HeaderPlace>
      </SafeAreaInsetsContext>
    </Provider>,
  );
  await waitFor(() => expect(load).toHaveBeenCalled());
  expect(screen.queryByText('批量分派')).toBeNull();
  expect(screen.queryByLabelText('新建')).toBeNull();

  rights = ['BrowseAll', 'ModifySelf'];
  act(() => void store.dispatch(updateModuleData('patrols', { data: { dataArray: [] } })));
  fireEvent.press(screen.getByText('批量分派'), { preventDefault: () => undefined });
  expect(push).toHaveBeenCalledWith(undefined, 'PatrolInspectionAssignmentPage', { title: '批量分派' });
  expect(screen.getByLabelText('新建')).toBeTruthy();
});
