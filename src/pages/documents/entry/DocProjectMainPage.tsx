import { useState } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';
import { useRecords } from '#/widgets/lists/useRecords';
import { FolderScreen } from '../folder/FolderScreen';
import { fileKey } from '../folder/useFolder';
import { EntryFrame } from './EntryFrame';
import { openLatest, storeOfMenu } from './stores';

interface Props {
  navigation: Navigator;
  route?: { params?: { menuId?: Id; title?: string } };
  /** Set by a page that shows this one in a tab. */
  menuId?: Id;
}

/** The documents of a project or of the whole enterprise, depending on the menu entry. */
export default function DocProjectMainPage({ navigation, route, ...props }: Props) {
  const { menuId, title } = { ...route?.params, ...props };
  const [{ store, name = title || t('项目文档') }] = useState(() => storeOfMenu(menuId));
  const list = useRecords({ load: async () => [await openLatest(store)], query: store, keyOf: fileKey });
  const [place] = list.records;
  if (!place) return <EntryFrame {...{ navigation, list }} title={name} />;
  const page = store.projectId === null ? 'DocEnterpriseFileListView' : 'DocProjectFileListView';
  return <FolderScreen {...{ navigation, page, place }} title={name} isRoot />;
}
