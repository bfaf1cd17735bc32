/*
 * Creates links to files or folders of a container and shows the shared content to whoever opens
 * such a link. Two POST routes translate their different inputs into one Wish, and the share made
 * from it is kept in the state under a random token. The public page finds the share by that token
 * in the query, then checks expiry, lock and password before it lists files. Wrong passwords are
 * counted on the stored share, so the count applies to all visitors of a link together.
 */
import { randomBytes, randomInt } from 'node:crypto';
import type { Context } from '../../context';
import { containers } from '../../data/documents/containers';
import type { DocumentFile } from '../../data/documents/documentFile';
import { type Share, shares } from '../../data/documents/shares';
import { mayChange } from '../../documents/rights';
import { addressOf, containerOf, descendantsOf, fileOf, presentFile } from '../../documents/tree';
import { Refusal } from '../../refusal';
import { get, post } from '../../router';
import { escapeHtml, page } from '../webPages';

/** Letters and digits without those that look alike. */
const signs = '23456789ABCDEFGHJKMNPQRSTUVWXYZ';
/**
 * Draws four signs out of 31, which gives 31^4 = 923,521 passwords. All letters are capitals, and
 * open relies on this when it compares the input in upper case.
 */
const newPassword = () => Array.from({ length: 4 }, () => signs[randomInt(signs.length)]).join('');

/** Limits the number of attempts, because all short passwords could be tried quickly. */
const mostTries = 10;

interface Wish {
  containerId: string;
  fileId: string;
  encrypt: boolean;
  expireTime?: number;
  mayDownload: boolean;
}

function share(context: Context, { containerId, fileId, encrypt, expireTime, mayDownload }: Wish) {
  const container = containerOf(context, containerId);
  const file = fileOf(container, fileId);
  if (!mayChange(context, container, file, 'download')) throw new Refusal(403, '您没有操作权限');
  // A missing time means that the share does not expire, and a time equal to now already counts as
  // past.
  if (expireTime && expireTime <= Date.now()) throw new Refusal(400, '有效期已过');
  const made: Share = {
    token: randomBytes(16).toString('hex'),
    containerId,
    fileId,
    title: file.name,
    creatorName: context.user.name,
    password: encrypt ? newPassword() : undefined,
    expireTime,
    mayDownload,
    refused: 0,
  };
  context.state.of(shares).set(made.token, made);
  // JSON leaves out undefined members, so a missing password or expiry is returned as null.
  const { token, title, password = null, creatorName } = made;
  return { token, title, password, creatorName, expireTime: expireTime ?? null };
}

/**
 * Encrypts unless the query says exactly 'false'. An empty or unreadable expireTime becomes 0 or
 * NaN, and both turn into undefined, meaning no limit.
 */
const simpleShare = (context: Context) =>
  share(context, {
    containerId: context.param('containerId'),
    fileId: context.param('fileId'),
    encrypt: context.query('encrypt') !== 'false',
    expireTime: Number(context.query('expireTime')) || undefined,
    mayDownload: true,
  });

interface Settings {
  encrypt: boolean;
  expireTime?: number | '';
  privilege?: string;
  file: { containerId: string };
}

const standardShare = (context: Context) => {
  const { encrypt, expireTime, privilege, file } = context.body<Settings>('file');
  return share(context, {
    containerId: String(file.containerId),
    fileId: context.param('fileId'),
    encrypt,
    expireTime: Number(expireTime) || undefined,
    mayDownload: privilege === 'download',
  });
};

const note = (text: string) => page('文件分享', `<section>${text}</section>`);

/**
 * The form has no action, so the browser posts to the current address and the token stays in its
 * query.
 */
const passwordForm = (hint = '') =>
  page(
    '文件分享',
    `<section><form method="post"><p>${hint || '请输入提取密码'}</p>
<input name="password" aria-label="提取密码" autocomplete="off" autofocus> <button>提取文件</button></form></section>`,
  );

/**
 * Looks up the container at each visit, so the page follows later changes to a shared folder.
 * Folders inside it are not listed themselves.
 */
function sharedFiles(context: Context, one: Share): string {
  const container = context.state.of(containers).find(({ id }) => id === one.containerId);
  const file = container && presentFile(container, one.fileId);
  if (!file) return '<section>文件已被删除</section>';
  const files = file.folder ? descendantsOf(container, file.fileId).filter(({ folder }) => !folder) : [file];
  const link = (shown: DocumentFile) => {
    const address = escapeHtml(addressOf(context, shown));
    const save = one.mayDownload ? ` <a href="${address}" download="${escapeHtml(shown.name)}">下载</a>` : '';
    return `<section><a href="${address}">${escapeHtml(shown.name)}</a>${save}</section>`;
  };
  return files.map(link).join('') || '<section>暂无文件</section>';
}

/** The page for a visitor with the link, and possibly a password. */
function open(context: Context, password = context.query('password')) {
  const one = context.state.of(shares).get(context.query('t'));
  if (!one) return note('分享不存在或已取消');
  if (one.expireTime && one.expireTime < Date.now()) return note('分享已过期');
  // Once ten wrong passwords are counted, even the right one is refused, since this line comes
  // before the comparison.
  if (one.password && one.refused >= mostTries) return note('密码错误次数过多，分享已锁定');
  if (one.password && password.trim().toUpperCase() !== one.password) {
    // The first visit usually comes without a password and must not use up an attempt.
    if (password) one.refused += 1;
    return passwordForm(password && '密码错误，请重新输入');
  }
  return page(`来自${one.creatorName}的分享`, sharedFiles(context, one));
}

const answerPassword = (context: Context) =>
  open(context, new URLSearchParams(context.request.body.toString('utf8')).get('password') ?? '');

export const routes = [
  post('/kelvo/doc/share/containers/:containerId/files/:fileId', simpleShare),
  post('/kelvo/doc/share/files/:fileId', standardShare),
  get('/share.html', (context) => open(context), 'everybody'),
  post('/share.html', answerPassword, 'everybody'),
];
