import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { isRead } from '#/transport/options';
import type { JsonReply, RequestOptions, RequestSlots } from '#/transport/request';
import { userFolder } from '../fileStore';
import { LocalDataFileLoader } from './LocalDataFileLoader';
import { loadSubDataMaping, onlyAsks } from './rules';

export { keptValue, LocalDataFileLoader } from './LocalDataFileLoader';
export { allFirms, loadSubDataMaping, MODULE_RECORDS } from './rules';

type Reply = JsonReply<unknown>;

/** Answers that are put together from the records on the device; the store of bills fills it in. */
export const recordAnswers: {
  find?: (path: string, stored: () => Promise<Reply>) => Promise<Reply | undefined>;
  /** Hears what the server answers to whoever reads. */
  hear?: (path: string, reply: Reply) => void;
  /** What lists tell of the record behind a to-do, where asking for it would tell others that its user has opened it. */
  unopened?: (path: string, todo: { updateTime: number; isUnopened?: boolean }) => Promise<Reply | undefined>;
  /** Adds to a list of the server what it has not heard of yet. */
  withOwn?: RequestSlots['withOwn'];
} = {};

/**
 * The stored reply to a request, or one made from the reply to another; fails when there is neither. Where that holds all
 * of this one, the newer of the two counts.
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

/** What the device says in place of the server; fails when it knows nothing of it. */
export const requestSimple = async (path: string, options: RequestOptions): Promise<Reply> => {
  const stored = () => storedAnswer(path, options);
  return (isRead(options) && (await recordAnswers.find?.(path, stored))) || stored();
};

/** As `requestSimple`, but null when the request cannot be answered. */
export const requestJSON = (path: string, options: RequestOptions): Promise<Reply | null> =>
  requestSimple(path, options).catch(() => null);

/** What the request pipeline asks the offline store; the start of the client hands it over. */
export const offlineAnswers: RequestSlots = {
  requestJSON,
  requestSimple,
  onlyAsks,
  withOwn: async (path, reply) => {
    try {
      return (await recordAnswers.withOwn?.(path, reply)) ?? reply;
    } catch (error) {
      logError('what waits here', error);
      return reply;
    }
  },
  keeper: (asked) => {
    const owner = userFolder();
    const keep = LocalDataFileLoader.keeper(asked);
    return (path, reply, options, server) => {
      if (userFolder() === owner && isRead(options)) recordAnswers.hear?.(path, reply);
      keep(path, reply, options, server);
    };
  },
};
