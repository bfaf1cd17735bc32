/** @jest-environment node */
import type { DocumentFile } from '../data/documents/documentFile';
import { startTestServer } from '../testHelpers';

let server: Awaited<ReturnType<typeof startTestServer>>;
beforeAll(async () => {
  server = await startTestServer('/nowhere');
});
afterAll(() => server.close());

test('deleting a folder also hides its content, and files restored from it can be found', async () => {
  const ask = await server.as('zhanggong');
  const files = '/kelvo/doc/containers/701/files';
  const newFolder = async (parentId: string, name: string) =>
    (await ask(`${files}/folder`, { method: 'POST', body: { parentId, name } })).json<DocumentFile>().fileId;
  const children = async (fileId: string) =>
    (await ask(`/doc/2001/docs/versions/701/files/children?fileId=${fileId}`)).json<DocumentFile[]>();
  const remove = (fileId?: string) => ask(`${files}/batch`, { method: 'DELETE', body: { fileIds: [fileId] } });

  // The nesting matters: later only `outer` is deleted, and `inner` must vanish with it.
  const outer = await newFolder('7010', '一标段');
  const inner = await newFolder(outer, '交底');
  for (const fileId of ['7021', '7023']) {
    await ask(`${files}/copy/batch`, { method: 'POST', body: { fileIds: [fileId], targetParentId: inner } });
  }
  const [paper, note] = await children(inner);
  // The link is made while the file still exists, so that the same link can be tried again after
  // the deletion.
  const shared = await ask(`/kelvo/doc/share/containers/701/files/${paper?.fileId}?encrypt=false`, { method: 'POST' });
  const link = `/share.html?t=${shared.json<{ token: string }>().token}`;
  expect(String((await ask(link)).body)).toContain(paper?.name);

  // The note goes first, to get its own mark in the bin. After its folder's deletion it would no
  // longer be found, and the request would skip it.
  await remove(note?.fileId);
  await remove(outer);
  expect(String((await ask(link)).body)).toContain('文件已被删除');
  // `inner` has no mark of its own, but its deleted parent must be enough to refuse a new folder
  // in it.
  expect((await ask(`${files}/folder`, { method: 'POST', body: { parentId: inner, name: '新' } })).status).toBe(404);

  await ask('/kelvo/doc/containers/701/trash/recovery', { method: 'POST', body: { fileIds: [note?.fileId] } });
  // The note's folder is still deleted, so the note is expected in 7010 instead.
  expect((await children('7010')).map(({ fileId }) => fileId)).toContain(note?.fileId);
});
