import type { ReactElement } from 'react';
import { Provider } from 'react-redux';
import { AppConfigProvider, AppThemeContainer } from './AppConfigProvider';
import { AppBase } from './stack/AppBase';
import { createAppStore } from './store';

const store = createAppStore();

/** The page tree, wrapped in the providers that pages need. */
export class AppStoreRoot extends AppBase {
  renderPage(_key: number, stack: ReactElement) {
    return (
      <Provider store={store}>
        <AppConfigProvider>
          <AppThemeContainer>{stack}</AppThemeContainer>
        </AppConfigProvider>
      </Provider>
    );
  }
}
