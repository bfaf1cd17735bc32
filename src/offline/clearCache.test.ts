/*
 * Checks that clearing the cache keeps to the project that was current when it began. Two projects
 * are filled with the same kinds of data through a test client and server, and the user moves to
 * the other one while clearing is still under way. The stores are then read in both projects: one
 * must be unchanged, the other empty.
 */
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside a function, so they load when it is called and not with this
 * test file.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/storage/files') as typeof import('#/platform/storage/files')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('./bills') as typeof import('./bills')),
  ...(require('./bills/downloads/BillStore') as typeof import('./bills/downloads/BillStore')),
  ...(require('./DirManager') as typeof import('./DirManager')),
  ...(require('./clearCache') as typeof import('./clearCache')),
  ...(require('./dataFolders') as typeof import('./dataFolders')),
  ...(require('./models') as typeof import('./models')),
  ...(require('./projectQueues') as typeof import('./projectQueues')),
});

const { server, client } = clientAndServer(load);

const job = (projectId: string) => ({
  ...{ projectId, type: 'quality' as const, title: '质检单', subTitle: '', timeText: '', downloadTime: '' },
  filter: { inspectionTypes: ['inspection'], qcState: ['unrectified'] },
});

/** Stores something of everything that the device keeps for a project. */
const fill = async (projectId: string) => {
  // The project is switched first, because the stores below are opened without naming one.
  client.storage.saveProject(projectId, '');
  await client.beginJob(job(projectId));
  const jobs = await client.billJobs();
  // Gives the event loop a turn until the download queue is idle, so that its bills are stored
  // before anything is counted.
  while (jobs.isRunning || jobs.nextTask()) await new Promise(setImmediate);
  await client.LocalData().saveData('draft', 'kept by a web module');
  await client.OfflineBasicData().saveData('/segments', { data: [1] });
  await client.OfflineModelData().saveData('/bills', { data: [1] });
  await new client.OfflineProjectDataStore().updateJson('versions', [1]);
  await client.writeFile(`${new client.DirManager().getImagePath()}/a.png`, 'x');
};

/**
 * Reads the present project, so the caller has to switch before asking.
 */
const found = async () => ({
  jobs: (await client.billJobs()).taskItems.length,
  bills: (await new client.BillStore().count('quality')) > 0,
  replies: await Promise.all([
    client.LocalData().has('draft'),
    client.OfflineBasicData().has('/segments'),
    client.OfflineModelData().has('/bills'),
  ]),
  versions: await new client.OfflineProjectDataStore().getCount(),
  picture: await client.exists(`${new client.DirManager().getImagePath()}/a.png`),
});

test('clearing affects the project in which it was started, wherever the user goes meanwhile', async () => {
  const { storage } = client;
  await client.openSession('zhangjian', await server.login('zhangjian'));
  await client.changeTenantAndProject('101', '2001', true);
  // 2001 is filled last and is therefore the current project when clearing starts.
  for (const projectId of ['2002', '2001']) await fill(projectId);
  const whole = await found();
  // Not awaited yet: the switch to 2002 has to happen while clearing runs.
  const clearing = client.clearCache();
  storage.saveProject('2002', '');
  await clearing;
  // The snapshot came from 2001, but 2002 was filled alike, so equality shows that it lost
  // nothing.
  expect(await found()).toEqual(whole);
  storage.saveProject('2001', '');
  expect(await found()).toEqual({
    ...{ jobs: 0, bills: false, versions: 0, picture: false },
    replies: [false, false, false],
  });
}, 30_000);
