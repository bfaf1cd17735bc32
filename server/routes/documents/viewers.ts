/*
 * Opens documents and attachments in a viewer page, either by a code or directly by an address.
 * The code routes look up the file first, store its address and name under a random code, and
 * return that code or a link containing it. The public viewing routes later exchange the code for
 * the viewer page. The two routes that take an address instead pass it through ownFile before they
 * show anything.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from '../../context';
import { addressOf, viewableFile } from '../../documents/tree';
import { fileAddress, readFile } from '../../files';
import { Refusal } from '../../refusal';
import { get, type Handler, post } from '../../router';
import { pdfPart, viewerPage, viewerScript } from '../../viewers';

interface Viewed {
  file: string;
  name: string;
}

/** Files that can be viewed, by the code in their address. */
const views = () => new Map<string, Viewed>();

/**
 * The entry stays in the state after use, so the viewer can be reloaded with the same code.
 */
const codeFor = (context: Context, viewed: Viewed): string => {
  const code = randomBytes(12).toString('hex');
  context.state.of(views).set(code, viewed);
  return code;
};

const stored = (context: Context): Viewed => {
  const file = viewableFile(context, context.param('containerId'), context.query('fileId'));
  return { file: addressOf(context, file), name: file.name };
};

const attached = (context: Context): Viewed => {
  const objectId = context.query('objectId');
  const found = readFile(context, objectId);
  if (!found) throw new Refusal(404, '文件不存在');
  return { file: fileAddress(context, objectId), name: found.file.name };
};

/**
 * Takes the lookup as a parameter, so that stored and attached can share this handler. If the
 * lookup throws, no code is made, because find runs before codeFor.
 */
const withCode =
  (find: (context: Context) => Viewed): Handler =>
  (context) => ({ data: codeFor(context, find(context)) });

/** The code is in the query, because the client adds further parameters to this address. */
const withAddress =
  (find: (context: Context) => Viewed): Handler =>
  (context) => ({ data: `${context.request.origin}/viewing/office?code=${codeFor(context, find(context))}` });

const showCode = (context: Context, code: string) => {
  const viewed = context.state.of(views).get(code);
  if (!viewed) throw new Refusal(404, '预览已失效，请重新打开');
  return viewerPage(context.request.origin, viewed.file, viewed.name);
};

/** Only accepts files of this server, so that its pages do not load foreign addresses from a link. */
const ownFile = (context: Context, address: string): string => {
  const { origin } = context.request;
  // Relative addresses are resolved against the origin: '/a.pdf' stays on this server, whereas
  // '//host/a.pdf' names another host and is refused below. An address that cannot be parsed
  // leaves url undefined, which also differs from the origin.
  const url = URL.canParse(address, origin) ? new URL(address, origin) : undefined;
  if (url?.origin !== origin) throw new Refusal(400, '文件地址无效');
  return url.href;
};

const container = '/containers/:containerId/files';

export const routes = [
  post(`/kelvo/doc/viewing/app${container}/viewingUrl`, withAddress(stored)),
  get(`/kelvo/doc/viewing${container}/viewCode`, withCode(stored)),
  post('/kelvo/attachment/attachment/viewingUrl', withAddress(attached), 'user'),
  get('/kelvo/attachment/attachment/preview', withCode(attached), 'user'),
  get('/viewing/office', (context) => showCode(context, context.query('code')), 'everybody'),
  ...['', '/proxyKDOC'].map((host) =>
    get(`${host}/viewing/viewCodes/:code/view`, (context) => showCode(context, context.param('code')), 'everybody'),
  ),
  get(
    '/ext/pdfviewer/web/viewer.html',
    (context) => viewerPage(context.request.origin, ownFile(context, context.query('file')), 'PDF', 'pdf'),
    'everybody',
  ),
  get(
    '/onlinePreview',
    (context) => {
      // Buffer skips characters that are not base64 instead of throwing, so a damaged value
      // reaches ownFile as ordinary text.
      const address = Buffer.from(context.query('url'), 'base64').toString('utf8');
      return viewerPage(context.request.origin, ownFile(context, address), context.query('name'));
    },
    'everybody',
  ),
  get('/viewers/:name', (context) => viewerScript(context.param('name')), 'everybody'),
  get('/viewers/:folder/:name', (context) => pdfPart(context.param('folder'), context.param('name')), 'everybody'),
];
