import { readServed } from '../device/packages';
import { person } from '../person';
import { shown } from './webModule';

/**
 * The page of charts gets its numbers, one chart is saved to the album, and others fill the screen in landscape format.
 */
export const statistics = async () => {
  const { WebView }: typeof import('../device/webView') = require('react-native-webview');
  const {
    waitFor,
  }: typeof import('@testing-library/react-native/pure') = require('@testing-library/react-native/pure');
  const scripts: string[] = [];
  WebView.page = (script) => scripts.push(script);
  const open = async () => {
    const view = await shown();
    const url: string = view.source.uri;
    expect(await readServed(url)).toContain('StatisticsJsBridge');
    view.onNavigationStateChange({ loading: false, title: '', url, canGoBack: false });
    await waitFor(() => expect(scripts.join('\n')).toContain('setStatisticsData({"chartType":"qualityFlawTrend"'));
    return async (action: string, data: unknown) =>
      (await shown()).onMessage({ nativeEvent: { url, data: JSON.stringify({ action, data }) } });
  };

  await person.press('统计分析');
  const say = await open();
  await say('shareChart', 'data:image/png;base64,YSBjaGFydA==');
  await person.press('保存至相册');
  await person.reads('已保存至相册');

  await say('fullScreen', { landscape: true, chartType: 'qualityFlawTrend', statisticsType: 'quality' });
  scripts.length = 0;
  const sayAlone = await open();
  await sayAlone('closeFullScreen', { landscape: true });
  await person.goBack();
};
