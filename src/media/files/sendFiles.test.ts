/*
 * Checks which target stored files get from `sendFiles` and `attachFiles`, and that `sendFiles`
 * rejects after a switch. The files already have an `objectId`, so none goes through `storeFile`.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { attachFiles, sendFiles } from './sendFiles';

test('records of videos keep their own target, attachments belong to the project', async () => {
  storage.saveProject('2001', '滨江花园一期');
  const facts = { digest: 'd', extension: 'png', lastModified: 1, length: 3, name: '现场.png', uploadTime: 2 };
  const owner = { targetId: '2001', targetType: '', uploadId: '' };
  const [photo, video] = [
    { ...facts, objectId: 'ob-1' },
    { ...facts, ...owner, objectId: 'ob-2' },
  ];
  expect(await sendFiles([{ ...photo, thumbUrl: 'x' }, video])).toEqual([
    { ...photo, index: 0 },
    { ...video, index: 1 },
  ]);
  const { lastModified: _lastModified, ...attached } = photo;
  expect(await attachFiles([photo])).toEqual([{ ...attached, ...owner }]);
});

test.each(['project', 'tenant', 'user'])(
  'a user who changes to another %s while the files are stored sends no record there',
  async (changed) => {
    storage.saveProject('2001', '滨江花园一期');
    // Not awaited: `storeFiles` notes the present place before its first `await`, so the switch
    // below comes later, and the check in its `finally` rejects even with an empty list.
    const stored = sendFiles([]);
    if (changed === 'project') storage.saveProject('2002', '云溪谷');
    else if (changed === 'tenant') storage.saveLastTenant('12');
    else storage.saveLoginToken('token', '99');
    await expect(stored).rejects.toThrow('已切换');
  },
);
