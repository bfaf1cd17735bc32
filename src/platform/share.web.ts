import { t } from '#/core/i18n';
import type { LinkCard, ShareScripts, ShareWay } from './internal/linkCard';
import { Unavailable } from './unavailable';

export type { LinkCard, ShareScripts, ShareWay } from './internal/linkCard';

type Messenger = 'wechat' | 'qq';

/** Sharing functions that some phone browsers offer to pages. */
interface SharingWindow {
  browser?: { app?: { share(card: object): void } };
  qb?: { share(card: object): void };
  ucweb?: { startRequest(name: string, values: string[]): void };
  ucbrowser?: { web_share(...values: string[]): void };
}

const page = globalThis as SharingWindow;

const qqCodes = { wechat: 1, qq: '4' };
const ucNames = { wechat: ['kWeixin', 'WechatFriends'], qq: ['kQQ', 'QQ'] } as const;

const isIPhone = () => /iPhone|iPod/.test(navigator.userAgent);
const isInWeChat = () => /micromessenger/i.test(navigator.userAgent);

/** Major and minor version as one number, or 0 for another browser. */
const versionOf = (browser: string): number =>
  Number.parseFloat(navigator.userAgent.split(`${browser}/`)[1]?.split('.').slice(0, 2).join('.') ?? '') || 0;

/** Which of the two sharing scripts this version of QQ Browser needs. */
const qqLevel = (): keyof ShareScripts | undefined => {
  const version = versionOf('MQQBrowser');
  if (version >= 5.4) return 'higher';
  return version >= 5.3 && !isIPhone() ? 'lower' : undefined;
};

const sharesInUC = () => versionOf('UCBrowser') >= (isIPhone() ? 10.2 : 9.7);

let scripts: ShareScripts = { lower: '', higher: '' };

/** Loads the script that QQ Browser needs for sharing. Without an address, sharing is not available there. */
export const prepareSharing = (addresses: ShareScripts): void => {
  scripts = addresses;
  const level = qqLevel();
  const src = level && scripts[level];
  if (!src || document.querySelector(`script[src="${CSS.escape(src)}"]`)) return;
  document.body.append(Object.assign(document.createElement('script'), { src }));
};

/** Inside WeChat, a page can only show its link. */
export const shareWays = (): ShareWay[] => {
  if (isInWeChat()) return ['link'];
  const level = qqLevel();
  const hasMessengers = level ? !!scripts[level] : sharesInUC();
  return [...(hasMessengers ? (['wechat', 'qq'] as const) : []), 'email', 'link'];
};

export const shareText = async (_text: string, _title: string): Promise<void> => {
  throw new Unavailable(t('浏览器不支持此分享功能'));
};

const shareInQQ = (way: Messenger, { url, title, text: description }: LinkCard): boolean => {
  const card = { url, title, description, toApp: qqCodes[way], cus_txt: t('请输入此时此刻想要分享的内容') };
  const level = qqLevel();
  const share = page.browser ? level === 'higher' && page.browser.app : level === 'lower' && page.qb;
  if (!share) return false;
  share.share(card);
  return true;
};

const shareInUC = (way: Messenger, { url, title, text, from = '' }: LinkCard): boolean => {
  const values = [title, text, url, ucNames[way][isIPhone() ? 0 : 1], '', `@${from}`, ''];
  if (page.ucweb) page.ucweb.startRequest('shell.page_share', values);
  else if (page.ucbrowser) page.ucbrowser.web_share(...values);
  else return false;
  return true;
};

/** Resolves with the messenger's reply, which is empty here. */
export const shareCard = async (way: Messenger, card: LinkCard): Promise<string> => {
  const isShared = qqLevel() ? shareInQQ(way, card) : sharesInUC() && shareInUC(way, card);
  if (!isShared) throw new Unavailable(t('浏览器不支持此分享功能'));
  return '';
};

/** Pages cannot send pictures to messengers. */
export const pictureWays: readonly Messenger[] = [];

export const sharePicture = async (_way: Messenger, _path: string, _title: string): Promise<void> => {
  throw new Unavailable(t('浏览器不支持此分享功能'));
};
