import { useEffect, useState } from 'react';
import { OfflineBasicData } from '#/offline/dataFolders';
import { offlineAnswers } from '#/offline/storedReplies';
import { saveCacheForm } from '#/offline/waitingForms';
import { AppText } from '#/widgets/AppText';

const SAMPLES = 30;

/** Median duration in milliseconds, so that other load on the machine hardly matters. */
const median = async (work: (index: number) => Promise<unknown>): Promise<number> => {
  const times: number[] = [];
  for (let index = 0; index < SAMPLES; index += 1) {
    const start = performance.now();
    await work(index);
    times.push(performance.now() - start);
  }
  return times.sort((a, b) => a - b)[SAMPLES / 2] ?? 0;
};

const queueForm = () =>
  saveCacheForm({
    url: '/quality/2001/qualityInspection/commit',
    method: 'POST',
    title: '质量检查单',
    body: { description: '三层梁底露筋，'.repeat(100) },
  });

/** The time to queue the thousandth form, relative to the first. */
const measureForms = async (): Promise<number> => {
  const first = await median(queueForm);
  await Promise.all(Array.from({ length: 1000 - 2 * SAMPLES }, queueForm));
  return (await median(queueForm)) / first;
};

/** Creates empty files that only fill the folder. Their content is never read. */
const crowd = async (path: string, count: number): Promise<void> => {
  let folder = await navigator.storage.getDirectory();
  for (const name of path.split('/').filter(Boolean)) folder = await folder.getDirectoryHandle(name);
  const create = (_: unknown, index: number) => folder.getFileHandle(`${index}.json`, { create: true });
  await Promise.all(Array.from({ length: count }, create));
};

/** The time to answer a request from a store of 10,000 replies, relative to one of 100. */
const measureReplies = async (): Promise<number> => {
  const store = OfflineBasicData();
  const pathOf = (index: number) => `/stored/reply/${index}`;
  for (let index = 0; index < 100; index += 1) await store.saveData(pathOf(index), { data: [index] });
  const answer = (index: number) => offlineAnswers.requestJSON(pathOf(index), { method: 'GET' });
  const few = await median(answer);
  await crowd(store.makePath('').replace(/[^/]+$/, ''), 9_900);
  return (await median(answer)) / few;
};

/** Shows how much slower the offline store is when it is full. */
export default function OfflineBenchPage() {
  const [measured, setMeasured] = useState('');
  useEffect(() => {
    const measure = async () => JSON.stringify({ forms: await measureForms(), replies: await measureReplies() });
    measure().then(setMeasured, (error) => setMeasured(String(error)));
  }, []);
  return measured ? <AppText testID="measured">{measured}</AppText> : null;
}
