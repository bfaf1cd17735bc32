/*
 * Renders the hook with fixed loaders and a fixed package set, then compares two of its results:
 * `list` holds both drawings, while `files` keeps those that can be opened. Both drawings have a
 * `newestIndex`, so each needs a package to pass the filter: 6011 has one in `row` and stays, 6012
 * has none and goes.
 */
import '#/platform/testing/browserStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { DOCTYPE_DRAWING } from '#/core/constants';
import type { StoredFile } from '#/offline/models';
import { Packages } from '#/offline/models/Packages';
import { useVersionFiles } from './useVersionFiles';

// The second revision of both drawings could not be converted, and only the first drawing is on the device.
const mockFiles = [6011, 6012].map((fileId) => ({ fileId, name: `${fileId}.dwg`, versionIndex: 1, newestIndex: 2 }));
const mockVersion = { versionId: 601 };
// Jest hoists this call above the imports and lets the factory use outer variables whose names
// begin with `mock`. They are read when a loader runs, after their assignment.
jest.mock('./versionFiles', () => ({
  loadVersions: async () => ({ versions: [mockVersion], shown: mockVersion }),
  loadFiles: async () => mockFiles,
}));
const row = { key: '6011_601_1', value: 'a', versionId: '601', fileId: '6011', versionIndex: '1', done: 'true' };
const mockPackages = new Packages([{ ...row, size: '1', updateTime: '1', name: '6011.dwg' }]);
jest.mock('./usePackages', () => ({ usePackages: () => mockPackages }));

test('a drawing whose newest revision is not converted is not offered for download', async () => {
  const keyOf = ({ fileId }: StoredFile) => String(fileId);
  const params = { docType: DOCTYPE_DRAWING } as Parameters<typeof useVersionFiles>[0]['params'];
  const { result } = await renderHook(() => useVersionFiles({ params, baseUrl: '/drawing', isTop: true, keyOf }));
  await waitFor(() => expect(result.current.list.records).toHaveLength(2));
  expect(result.current.files.map(keyOf)).toEqual(['6011']);
});
