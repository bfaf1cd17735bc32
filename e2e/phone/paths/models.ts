import { person } from '../person';
import { shown } from './webModule';

/** A model is loaded in the viewer's page, whose buttons open pages of the client. */
export const models = async () => {
  await person.press('模型浏览');
  await person.press(/^结构/);
  await person.press(/^1号楼.rvt/);
  const view = await shown();
  const { WebView }: typeof import('../device/webView') = require('react-native-webview');
  const scripts: string[] = [];
  WebView.page = (script) => scripts.push(script);
  const url: string = view.source.uri;
  const page = async () => (await shown()).onMessage;
  const say = async (action: string, data?: unknown) =>
    (await page())({ nativeEvent: { url, data: JSON.stringify({ action, data }) } });

  await say('getMoreMenuConfig');
  expect(scripts.join('\n')).toMatch(
    /startViewer\(\{"token":"vt-\w+","mode":"online"[\s\S]*AppJSBridge.configMoreMenu/,
  );
  await say('onMenuClick', '{"action":"Attribute","data":{"elementId":"E71"}}');
  await person.press('尺寸');
  await person.reads('厚度');
  await person.goBack();
  await person.goBack();
  await person.goBack();
};
