import { BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { isRead } from '#/transport/options';
import type { JsonReply, RequestOptions, RequestSlots } from '#/transport/request';
import { userFolder } from '../dataFolders';
import { LocalDataFileLoader } from './LocalDataFileLoader';
import { isReadingPost, loadSubDataMaping } from './rules';

export { entryOf, keptValue, LocalDataFileLoader } from './LocalDataFileLoader';
export { allFirms, loadSubDataMaping, MODULE_RECORDS } from './rules';

type Reply = JsonReply<unknown>;

/** Answers from the records on the device. The store of bills assigns these functions. */
export const recordAnswers: {
  find?: (path: string, stored: () => Promise<Reply>) => Promise<Reply | undefined>;
  /** Called with the server's reply to each read request. `order` is higher for requests that were sent later. */
  noteReply?: (path: string, reply: Reply, order: number) => void;
  /**
   * Returns the record behind a to-do from its list. Requesting the record itself would show others that the user has
   * opened it.
   */
  unopened?: (path: string, todo: { updateTime: number; isUnopened?: boolean }) => Promise<Reply | undefined>;
  /** Adds records to a list of the server that it does not know yet. */
  withWaitingRecords?: RequestSlots['withWaitingRecords'];
} = {};

/**
 * The stored reply to a request, or one that is made from another stored reply. Fails if there is neither. If the other
 * reply contains all of this one, the newer of the two is used.
 */
const storedAnswer = async (path: string, options: RequestOptions): Promise<Reply> => {
  const own = await LocalDataFileLoader.loadCopy(path, options);
  const rule = loadSubDataMaping().find(({ reg }) => reg.test(path));
  const groups = rule?.reg.exec(path);
  if (rule && groups && (!own || rule.isPart)) {
    const { checkToken, projectId, headers } = options;
    let time = async () => 0;
    const made = await rule
      .loadData(groups, async (stored) => {
        const whole = await LocalDataFileLoader.loadCopy(stored, { checkToken, projectId, headers });
        if (!whole) throw new Error(t('数据未离线: {{path}}', { path }));
        time = whole.time;
        return whole.reply;
      })
      .catch((error) => {
        if (!own) throw error;
      });
    if (made && (!own || (await time()) > (await own.time()))) return made;
  }
  return own?.reply ?? LocalDataFileLoader.loadData(path, options);
};

/** The device's answer in place of the server. Fails if the device knows nothing about the request. */
export const requestSimple = async (path: string, options: RequestOptions): Promise<Reply> => {
  const stored = () => storedAnswer(path, options);
  return (isRead(options) && (await recordAnswers.find?.(path, stored))) || stored();
};

/** Like `requestSimple`, but returns null if the request cannot be answered. */
export const requestJSON = (path: string, options: RequestOptions): Promise<Reply | null> =>
  requestSimple(path, options).catch(() => null);

let requests = 0;

/** The functions of the offline store that the request pipeline uses. The client assigns them at its start. */
export const offlineAnswers: RequestSlots = {
  requestJSON,
  requestSimple,
  isReadingPost,
  withWaitingRecords: async (path, reply) => {
    try {
      return (await recordAnswers.withWaitingRecords?.(path, reply)) ?? reply;
    } catch (error) {
      logError('what waits here', error);
      return reply;
    }
  },
  replyKeeper: (asked) => {
    const owner = userFolder();
    const order = ++requests;
    const keep = LocalDataFileLoader.replyKeeper(asked);
    return (path, reply, options, server) => {
      const isOwn = server === BASE_URL && userFolder() === owner;
      if (isOwn && isRead(options)) recordAnswers.noteReply?.(path, reply, order);
      keep(path, reply, options, server);
    };
  },
};
