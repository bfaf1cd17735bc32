/*
 * Collects two photos through `useTaken` without a callback, then finishes and switches the
 * project, to check under which project each save begins.
 */
import '#/platform/testing/browserStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { storage } from '#/core/session';
import { OfflineManager2 } from '#/offline/fileTasks';
import { folders, writeFile } from '#/platform/storage/files';
import { useTaken } from './useTaken';

test('all photos go to the album of the project in which they were taken', async () => {
  storage.saveProject('2001', '滨江花园一期');
  const projects: string[] = [];
  jest.spyOn(OfflineManager2, 'saveAppFiles').mockImplementation(async () => {
    projects.push(storage.loadProject());
    return [];
  });
  const { result } = renderHook(() => useTaken({}, true, () => undefined));
  for (const path of ['1.jpg', '2.jpg'].map((name) => `${folders.temp}/${name}`)) {
    await writeFile(path, path);
    await act(() => result.current.onPhoto(path));
  }
  // Not awaited, so the switch below happens while saving is under way. Saving the photos one
  // after another would record 2002 for the second.
  result.current.finish();
  storage.saveProject('2002', '滨江花园二期');
  await waitFor(() => expect(projects).toHaveLength(2));
  expect(projects).toEqual(['2001', '2001']);
});
