import type { Id } from '#/core/ids';
import { withoutNulls } from '#/core/withoutNulls';
import { getData, postData } from '#/services/transport/rest';
import { LocalDataFileLoader } from '../../answers';
import { OfflineBasicData } from '../../fileStore';
import { serverRequests } from '../serverRequests';
import type { TaskItem } from '../TaskItem';

/** One reply that the project needs offline; `dataKey` is the path under which it is kept. */
export interface DataTask extends TaskItem {
  url: string;
  method: 'GET' | 'POST';
  body?: unknown;
}

/** Forms ask for these of each record of a list: the levels of a building, the procedures of a type. */
const followUps: { of: string; paths: (record: { id: Id }) => string[] }[] = [
  { of: '/buildings', paths: ({ id }) => ['units', 'floors', 'rooms'].map((level) => `/${id}/${level}`) },
  { of: '/inspection/types', paths: ({ id }) => [`/${id}/procedures`] },
];

const followingOf = (url: string, list: unknown): string[] => {
  const { paths } = followUps.find(({ of }) => url.endsWith(of)) ?? {};
  return paths && Array.isArray(list) ? list.flatMap(paths) : [];
};

export const downloadReply = async (task: DataTask, owner: string): Promise<void> => {
  // Web modules read these copies, too.
  const { ask } = serverRequests({ asSent: true });
  const { url, method, body, dataKey } = task;
  const reply = await ask((options) =>
    method === 'POST' ? postData(url, body, {}, options) : getData(url, {}, options),
  );
  const store = OfflineBasicData(owner);
  for (const following of followingOf(url, withoutNulls(reply.data))) {
    const path = `${url}${following}`;
    await LocalDataFileLoader.keep(store, path, await ask((options) => getData(path, {}, options)));
  }
  await LocalDataFileLoader.keep(store, dataKey, reply);
};
