import type { Id } from '#/core/ids';
import { withoutNulls } from '#/core/withoutNulls';
import { getData, postData } from '#/services/rest';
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

/** Forms ask for these of each building from which a place is chosen. */
const levelsOf = (buildings: unknown): string[] =>
  (Array.isArray(buildings) ? (buildings as { id: Id }[]) : []).flatMap(({ id }) =>
    ['units', 'floors', 'rooms'].map((level) => `/${id}/${level}`),
  );

export const downloadReply = async (task: DataTask, owner: string): Promise<void> => {
  // Web modules read these copies, too.
  const { ask } = serverRequests({ asSent: true });
  const { url, method, body, dataKey } = task;
  const reply = await ask((options) =>
    method === 'POST' ? postData(url, body, {}, options) : getData(url, {}, options),
  );
  const store = OfflineBasicData(owner);
  if (url.endsWith('/buildings')) {
    for (const level of levelsOf(withoutNulls(reply.data))) {
      const path = `${url}${level}`;
      await LocalDataFileLoader.keep(store, path, await ask((options) => getData(path, {}, options)));
    }
  }
  await LocalDataFileLoader.keep(store, dataKey, reply);
};
