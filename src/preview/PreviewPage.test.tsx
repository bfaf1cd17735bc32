/*
 * Renders the preview page as on Android with a PDF address of another host, presses the button
 * offered instead of a viewer, and expects the unchanged address to reach the browser.
 */
import '#/transport/testing/localServer';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { openUrl } from '#/platform/shell';
import PreviewPage from './PreviewPage';

// Only the platform name is replaced; the rest of the module stays real.
jest.mock('#/platform/client', () => ({ ...jest.requireActual('#/platform/client'), platformName: 'android' }));
jest.mock('#/platform/shell');
jest.mock('./PreviewComponent', () => ({ PreviewComponent: () => null }));

test('on Android, whose web view shows no PDF files, one of another host opens in the browser', () => {
  // The page calls catch on the result, so the mock has to return a promise.
  jest.mocked(openUrl).mockResolvedValue();
  const previewUrl = 'https://files.example/a/plan.pdf?k=1';
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <PreviewPage {...({ navigation: {}, route: { params: { previewUrl } } } as Parameters<typeof PreviewPage>[0])} />
    </SafeAreaInsetsContext>,
  );
  fireEvent.press(screen.getByText('打开文件'));
  expect(openUrl).toHaveBeenCalledWith(previewUrl);
});
