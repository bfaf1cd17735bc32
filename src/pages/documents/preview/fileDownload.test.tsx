/*
 * Renders the download view for a file that is already on the device and checks that it is opened
 * once, without a request to the server. The document gets there by a real download from the local
 * server, the attachment by being written into the download folder. Both cases share one client,
 * which logs in and chooses a project once before them.
 */
import { render, waitFor } from '@testing-library/react-native';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * Jest moves `jest.mock` calls above the imports, and its factory may refer to this variable only
 * because the name begins with `mock`.
 */
const mockOpen = jest.fn(async () => undefined);
jest.mock('#/platform/device/apps', () => ({ openFile: mockOpen }));

/**
 * Requiring inside a function delays these modules until it is called, when `mockOpen` already has
 * its value.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/platform/storage/files') as typeof import('#/platform/storage/files')),
  ...(require('#/offline/DirManager') as typeof import('#/offline/DirManager')),
  ...(require('#/offline/documentTransfers') as typeof import('#/offline/documentTransfers')),
  ...(require('./FileDownloadView') as typeof import('./FileDownloadView')),
});

const { server, client } = clientAndServer(load);

beforeAll(async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
});

const note = { containerId: '701', fileId: '7023', name: '现场说明.txt', size: 100, versionIndex: 1 };
const attachment = { fileId: 'a1', name: '节点.dwg' };

test.each([
  ['a document', note],
  ['an attachment', attachment],
])('%s that is on the device opens in another app without being downloaded again', async (_what, file) => {
  const transfers = client.fileTask();
  if (file === note) {
    await transfers.addDownloadTask(note, { containerId: '701', folderName: '项目文档' });
    transfers.runTask();
    await waitFor(() => expect(transfers.taskItems.every(client.isFinished)).toBe(true));
    await transfers.clearAll(true);
  } else await client.writeFile(`${new client.DirManager().getDownloadPath()}/a1/节点.dwg`, 'AC1032');
  // Counted after the preparation, so the requests of the login and the download don't enter the
  // comparison.
  const before = (await server.requests()).length;
  mockOpen.mockClear();
  render(<client.FileDownloadView file={file} isShown />);
  await waitFor(() => expect(mockOpen).toHaveBeenCalledTimes(1));
  const asked = (await server.requests()).slice(before).map(({ path }) => path);
  expect(asked).toEqual([]);
});
