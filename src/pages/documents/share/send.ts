/*
 * Turns a share that the server may still be creating into a link and a message, and passes them
 * to the chosen way. sendShare is the entry: describe builds the texts from the share and the
 * signed-in user, linkOf picks the form of the link from the settings of the module, and a small
 * sender for each way does the rest. If the share can't be created, the promise of sendShare
 * rejects and nothing is sent.
 */
import { BASE_CONFIG, BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { copyText } from '#/platform/device/clipboard';
import { type ShareWay, shareCard, shareText } from '#/platform/share';
import { openUrl } from '#/platform/shell';
import { getModuleInfoByCode } from '#/rights/modules';
import { buildShareUrl, type DocFile, type DocShare } from '#/services/documents';
import { Toast } from '#/widgets/overlay/Toast';

export interface SharedFile {
  containerId: Id;
  fileId: Id;
  moduleCode?: string;
  fileData: Pick<DocFile, 'name' | 'folder'>;
}

interface ShareSettings {
  /** The user chooses the password, the period and whether downloads are allowed. */
  showStandardShare?: boolean;
  sharePath?: string;
  shareType?: string;
}

/**
 * A module that is unknown or has no extData gives an empty object, so callers can destructure the
 * result and treat each setting as absent.
 */
export const shareSettings = (moduleCode?: string) => (getModuleInfoByCode(moduleCode)?.extData ?? {}) as ShareSettings;

const from = BASE_CONFIG.APP_NAME;

/**
 * shareCard may answer with a message for the user. Without one, nothing is shown.
 */
const sendCard = async (way: 'wechat' | 'qq', url: string, title: string, text: string, image?: string) => {
  const answer = await shareCard(way, { url, title, text, image, from });
  if (answer) Toast.info(answer, 1);
};

export const shareWX = (url: string, title: string, text: string, image?: string): Promise<void> =>
  sendCard('wechat', url, title, text, image);

/**
 * Both parts must be encoded, because the text contains line breaks and a link with "&" or "?",
 * which would otherwise cut the body short.
 */
const shareEmail = async (subject: string, body: string): Promise<void> => {
  try {
    await openUrl(`mailto:?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`);
  } catch {
    Toast.info(t('无法打开邮箱'), 1.5);
  }
};

/**
 * copyText gets the promise itself, so it is called during the tap and not after the server has
 * answered. The success message follows only once copying has worked.
 */
const shareLink = async (text: string | Promise<string>): Promise<void> => {
  await copyText(text);
  Toast.success(t('已复制到剪切板'), 1.5);
};

/**
 * With the sharePath '/s', the shareType '2', the token 'abc' and no password, the result is
 * BASE_URL followed by '/s?t=abc&password=&shareType=2'. Modules without the standard share get a
 * link built from the token alone.
 */
const linkOf = ({ token, password }: DocShare, moduleCode?: string): string => {
  const { showStandardShare, sharePath = '', shareType = '' } = shareSettings(moduleCode);
  if (!showStandardShare || !BASE_URL) return buildShareUrl(token);
  return `${BASE_URL}${sharePath}?t=${token}&password=${password ?? ''}&shareType=${shareType}`;
};

const describe = (share: DocShare, moduleCode?: string) => {
  const { title = '', password = '' } = share;
  const name = storage.loadUserInfo()?.accountInfo?.name ?? '';
  const url = linkOf(share, moduleCode);
  const secret = `${t('提取密码：')}${password}`;
  const text = `${t('来自{{name}}的分享', { name })} - ${title}\n${secret}\n${url}`;
  return { title, name, url, secret, text };
};

/** Sends the link to a shared file in the chosen way, as soon as the server has created it. */
export const sendShare = async (way: ShareWay, making: Promise<DocShare>, moduleCode?: string): Promise<void> => {
  // The link way must branch off before the await below, so that it can pass on the unfinished
  // text. The other ways need the finished strings first.
  const described = making.then((share) => describe(share, moduleCode));
  if (way === 'link') return shareLink(described.then(({ text }) => text));
  const { title, name, url, secret, text } = await described;
  if (way === 'wechat') return shareWX(url, `${name}${t('分享了')}${title}`, secret);
  if (way === 'qq') return sendCard('qq', url, `${name}${t('分享了')}${title}`, secret);
  return way === 'email' ? shareEmail(title, text) : shareText(text, title);
};
