import { useState } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';
import { type DocVersion, getDocsVersions } from '#/services/documents';
import { useRecords } from '#/widgets/lists/useRecords';
import { FolderScreen } from '../folder/FolderScreen';
import { fileKey } from '../folder/useFolder';
import { EntryFrame } from './EntryFrame';
import { type DocStore, openRoot, storeOfMenu } from './stores';

interface Props {
  navigation: Navigator;
  route?: { params?: { menuId?: Id; title?: string } };
  /** Given by a page that shows this one in a tab. */
  menuId?: Id;
}

/** Documents without a version lie in the one that the server calls 0. */
const latest = (versions: readonly DocVersion[]): DocVersion =>
  [...versions].sort((a, b) => (b.updateTime ?? 0) - (a.updateTime ?? 0))[0] ?? { versionId: '0' };

const load = async (store: DocStore) => [
  await openRoot(store, latest(await getDocsVersions(store.projectId, store.baseUrl))),
];

/** The documents of a project or of the whole enterprise, as the menu entry says. */
export default function DocProjectMainPage({ navigation, route, ...props }: Props) {
  const { menuId, title } = { ...route?.params, ...props };
  const [{ store, name = title || t('项目文档') }] = useState(() => storeOfMenu(menuId));
  const list = useRecords({ load: () => load(store), query: store, keyOf: fileKey });
  const [place] = list.records;
  if (!place) return <EntryFrame {...{ navigation, list }} title={name} empty="" />;
  const page = store.projectId === null ? 'DocEnterpriseFileListView' : 'DocProjectFileListView';
  return <FolderScreen {...{ navigation, page, place }} title={name} isRoot />;
}
