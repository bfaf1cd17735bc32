import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { type FolderPageName, type FolderParams, toFolderPlace } from '../place';
import { FolderScreen } from './FolderScreen';

interface Props {
  navigation: Navigator;
  route: { name: string; params?: Partial<FolderParams> };
}

/** A folder that was opened from a list. The name of the page determines the kind of list. */
export default function FolderPage({ navigation, route: { name, params = {} } }: Props) {
  const { title = t('项目文档'), isReadOnly, relocation } = params;
  // Some callers open a project's folder under this other name.
  const page = name === 'DocListViewFile' ? 'DocProjectFileListView' : (name as FolderPageName);
  return <FolderScreen place={toFolderPlace(params)} {...{ navigation, page, title, isReadOnly, relocation }} />;
}
