/*
 * Checks how the settings that a web page sends become the state of its header. `withNavInfo`
 * merges each change into the state before it, and `lookOf` derives the colours from the result.
 * The last test takes the whole way from a page's message through `PageView` to the merged state.
 */
import '#/platform/testing/browserStorage';
import { type NavInfo, PageView } from '#/bridge/PageView';
import { onApiMessage } from '#/bridge/registry';
import { type HeaderInfo, lookOf, withNavInfo } from './headerInfo';

test('a header accepts any data from a web page, and keeps what the page does not mention', () => {
  const before = withNavInfo({ titleFix: '日报' }, { rightBars: [{ title: '保存' }], tintColor: '#fff' });
  // A `leftBars` that is no list becomes null, while null inside a list is only left out.
  const odd = { titleBar: null, leftBars: 'x', rightBars: [null, { title: '提交' }] };
  expect(withNavInfo(before, odd)).toEqual({
    titleFix: '日报',
    tintColor: '#fff',
    titleBar: undefined,
    leftBars: null,
    rightBars: [{ title: '提交' }],
  });
  expect(withNavInfo(before, { title: 7 })).toMatchObject({ titleFix: '7', rightBars: [{ title: '保存' }] });
});

test.each([
  [{ barColor: '#fff' }, '#333333'],
  [{ barColor: 'white', tintColor: 'red' }, 'red'],
  [{ barColor: '#222222' }, '#ffffff'],
  [{ barColor: '#222', options: { headerStyle: { backgroundColor: 'ivory' } } }, '#333333'],
  [{ barColor: 'no colour' }, undefined],
])('the text on the header of %j is readable', (info, tint) => {
  expect(lookOf(info).tintColor).toBe(tint);
});

test('a page that sets the title of its header keeps the other options that it has set', async () => {
  let info: HeaderInfo = {};
  const host = { run: jest.fn(), reload: jest.fn(), goBack: () => false };
  const updateNav = (change: NavInfo) => {
    info = withNavInfo(info, change);
  };
  const view = new PageView({ ...host, updateNav }, 'https://own', 'p');
  onApiMessage('updateNavInfo', { navInfo: { options: { disabledBack: true } } }, view);
  onApiMessage('updateNavOptions', { options: { headerShown: false } }, view);
  // Were the options replaced here, `disabledBack` and `headerShown` would be lost.
  onApiMessage('updateNavOptions', { options: { title: '日报' } }, view);
  expect(info.options).toEqual({ disabledBack: true, headerShown: false, title: '日报' });
});
