/*
 * Runs the browser's sharing code against faked globals. `browse` installs them for one user
 * agent, empties `shared` and then prepares sharing, so it has to run before the functions under
 * test, which read the user agent again at each call.
 */
import { prepareSharing, shareCard, shareWays } from './share.web';

const scripts = { lower: 'https://scripts.example.com/old.js', higher: 'https://scripts.example.com/new.js' };
const card = { url: 'https://example.com/s', title: '图纸', text: '提取密码：8K2M', from: '项目' };

/** Arguments of the calls to the browser's sharing functions. */
let shared: unknown[];

const browse = (userAgent: string) => {
  shared = [];
  const share = (way: string) => (value: unknown) => shared.push(way, value);
  const body = { append: ({ src }: { src: string }) => shared.push(src) };
  // The functions of both browsers exist in every case, so the user agent decides which are used.
  Object.assign(globalThis, {
    navigator: { userAgent },
    document: { querySelector: () => null, createElement: () => ({}), body },
    CSS: { escape: String },
    browser: undefined,
    qb: { share: share('qb') },
    ucbrowser: { web_share: (...values: string[]) => shared.push('uc', values) },
  });
  prepareSharing(scripts);
};

// Only major and minor version count: 5.3.1 reads as 5.3, just enough on Android, and 5.2.9 as
// 5.2.
test.each([
  ['a desktop browser', 'Chrome/140.0', ['email', 'link']],
  ['inside WeChat', 'MQQBrowser/6.2 MicroMessenger/8.0', ['link']],
  ['QQ browser, Android', 'Android MQQBrowser/5.3.1', ['wechat', 'qq', 'email', 'link']],
  ['QQ browser too old for Android', 'Android MQQBrowser/5.2.9', ['email', 'link']],
  ['QQ browser too old for an iPhone', 'iPhone MQQBrowser/5.3', ['email', 'link']],
  ['UC browser, Android', 'Android UCBrowser/9.7.1', ['wechat', 'qq', 'email', 'link']],
  ['UC browser too old for an iPhone', 'iPhone UCBrowser/10.1', ['email', 'link']],
])('%s offers only the ways that work there', (_what, userAgent, ways) => {
  browse(userAgent);
  expect(shareWays()).toEqual(ways);
});

test('each browser gets the card in its own format, and an error is thrown where the browser cannot share', async () => {
  browse('Android MQQBrowser/5.3');
  await shareCard('qq', card);
  // Version 5.3 needs the lower script, which is appended before the card is sent.
  expect(shared).toEqual([scripts.lower, 'qb', expect.objectContaining({ url: card.url, toApp: '4' })]);
  browse('iPhone UCBrowser/11.0');
  await shareCard('wechat', card);
  expect(shared).toEqual(['uc', ['图纸', '提取密码：8K2M', card.url, 'kWeixin', '', '@项目', '']]);
  // Version 6.0 needs `browser.app`, which is undefined here, and `qb` serves only the lower
  // level.
  browse('Android MQQBrowser/6.0');
  await expect(shareCard('wechat', card)).rejects.toThrow('浏览器不支持此分享功能');
});
