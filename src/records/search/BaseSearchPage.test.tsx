/*
 * Checks that two search pages mounted on one store don't show each other's history. Both start
 * with keywords, so they open on their results and hide the history until their field gets the
 * focus.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { combineReducers, legacy_createStore } from 'redux';
import { BaseSearchPage } from './BaseSearchPage';
import { search } from './reducer';
import { SearchHistory } from './SearchHistory';

test('a search page still offers its own history after another one was opened from its results', () => {
  SearchHistory.saveHistory('梁', 'all');
  SearchHistory.saveHistory('柱', 'quality');
  const store = legacy_createStore(combineReducers({ search }));
  const page = (type: string, keywords?: string) => (
    <BaseSearchPage
      navigation={null}
      route={{ params: { keywords } }}
      type={type}
      placeholder={type}
      search={() => undefined}
      renderContent={() => null}
    />
  );
  render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
        {page('all', '板')}
        {page('quality', '板')}
      </SafeAreaInsetsContext>
    </Provider>,
  );
  // The quality page mounted last and left its own words in the store. The focus makes the first
  // page load its history again, so 梁 appears and 柱 doesn't.
  fireEvent(screen.getByLabelText('all'), 'focus');
  expect(['梁', '柱'].filter((words) => screen.queryByText(words))).toEqual(['梁']);
});
