import type { Id } from '#/core/ids';
import { withoutNulls } from '#/core/withoutNulls';
import { getData, postData } from '#/transport/rest';
import { OfflineBasicData } from '../../dataFolders';
import { LocalDataFileLoader } from '../../storedReplies';
import { isRefused, serverRequests } from '../serverRequests';
import { storingRepliesIn } from '../storingReplies';
import type { TaskItem } from '../TaskItem';

/** A reply that the project needs offline. It is stored under the path `dataKey`. */
export interface DataTask extends TaskItem {
  url: string;
  method: 'GET' | 'POST';
  body?: unknown;
}

interface Listed {
  id: Id;
  items?: { id: Id }[];
}

/** Forms request these for each record of a list: levels of buildings, procedures of inspection types, standards. */
const followUps: { of: string; paths: (record: Listed) => string[] }[] = [
  { of: '/buildings', paths: ({ id }) => ['units', 'floors', 'rooms'].map((level) => `/${id}/${level}`) },
  { of: '/inspection/types', paths: ({ id }) => [`/${id}/procedures`] },
  { of: '/measurementDict/items', paths: ({ items = [] }) => items.map(({ id }) => `/${id}`) },
];

const followingOf = (url: string, list: unknown): string[] => {
  const { paths } = followUps.find(({ of }) => url.endsWith(of)) ?? {};
  return paths && Array.isArray(list) ? list.flatMap(paths) : [];
};

/** Skip data that the user has no right to read. */
const undefinedIfRefused = <T>(reply: Promise<T>): Promise<T | undefined> =>
  reply.catch((error) => {
    if (!isRefused(error)) throw error;
    return undefined;
  });

export const downloadReply = async (task: DataTask, owner: string): Promise<void> => {
  // Web modules read these copies, too.
  const requests = serverRequests({ asSent: true, kind: 'read' });
  const { url, method, body, dataKey } = task;
  const reply = await undefinedIfRefused(
    requests.ask((options) => (method === 'POST' ? postData(url, body, {}, options) : getData(url, {}, options))),
  );
  const store = OfflineBasicData(owner);
  // Store null for refused data, so that it counts as downloaded.
  if (!reply) return (await store.has(dataKey)) ? undefined : store.saveData(dataKey, null);
  const bring = storingRepliesIn(owner, requests);
  for (const following of followingOf(url, withoutNulls(reply.data)))
    await undefinedIfRefused(bring(`${url}${following}`));
  await LocalDataFileLoader.keep(store, dataKey, reply);
};

export const isReplyStored = ({ dataKey }: DataTask, owner: string): Promise<boolean> =>
  OfflineBasicData(owner).has(dataKey);
