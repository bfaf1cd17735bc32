/*
 * Shows the favourites of one document store and lets the user open them or take them off the
 * list, singly from a row's menu or several at once in selection mode. The route parameters,
 * completed by `toFolderPlace`, give the store and the rights. A tap toggles a tick while
 * selecting; otherwise it enters a folder or previews a file. Both ways of removing go through
 * `remove`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { documentsChanged } from '#/offline/documentTransfers';
import { type DocFile, getDocsFilesMeta, getFavoritesDocFile } from '#/services/documents';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { useTicks } from '#/widgets/lists/useTicks';
import { NoDataView } from '#/widgets/NoDataView';
import { Toast } from '#/widgets/overlay/Toast';
import { RowMenu } from '#/widgets/RowMenu';
import { doFavoriteCancel } from '../actions/batch';
import { FolderRow } from '../folder/FolderRow';
import { openFile, openFolder } from '../folder/runAction';
import { SelectionBar } from '../folder/SelectionBar';
import { fileKey } from '../folder/useFolder';
import type { ListContext } from '../place';
import { type FolderParams, toFolderPlace } from '../place';

interface Props {
  navigation: Navigator;
  route: { params?: Partial<FolderParams> };
}

const reloadOn = [documentsChanged];

/** Opens a favourite. A file has the rights of its folder, which may differ from those of the root. */
async function openFavourite(context: ListContext, file: DocFile): Promise<void> {
  const { place } = context;
  const { projectId, containerId, baseUrl, rootFileId } = place;
  const { parentId } = file;
  // The root's rights apply to a file that has no parent or lies directly in the root. Only a file
  // in another folder costs a request.
  let userPrivilege = place.rootUserPrivilege;
  if (parentId && !sameId(parentId, rootFileId)) {
    Toast.loading(t('加载中...'), 0);
    const folder = await getDocsFilesMeta(projectId, containerId, parentId, baseUrl).catch((error: unknown) => {
      logError('rights of a favourite', error);
      return undefined;
    });
    // Also reached after a failed request, because the `catch` has turned the error into
    // `undefined`.
    Toast.hide();
    // If the folder can't be read, the file still opens, but with an empty set of rights instead
    // of the root's, which might be wider than those of the folder.
    userPrivilege = folder?.userPrivilege ?? {};
  }
  // Context and place are copied, so the rights found for this file don't change the place that
  // the list goes on using.
  openFile({ ...context, place: { ...place, userPrivilege } }, file);
}

/** The user's favourites. Folders that are opened from here are read-only. */
export default function DocProjectFavListView({ navigation, route: { params = {} } }: Props) {
  const { title = t('收藏列表') } = params;
  const place = toFolderPlace(params);
  const { containerId } = place;
  const list = useRecords({
    load: () => getFavoritesDocFile(containerId),
    query: containerId,
    reloadOn,
    keyOf: fileKey,
  });
  const ticks = useTicks<DocFile>(fileKey);
  const [isSelecting, setSelecting] = useState(false);
  // Derived from the current records, so a ticked file that has left the list no longer counts.
  // With ticks on A and B and only B still listed, the header shows one and only B is removed.
  const selected = list.records.filter(ticks.has);
  // `page` names the project's folder list, not this page: `openFolder` navigates to it, and
  // `previewOptions` determines the rights with it.
  const context = { navigation, page: 'DocProjectFileListView', place, title } as const;

  const endSelection = () => {
    ticks.set([]);
    setSelecting(false);
  };
  // If the call gives a falsy result, ticks and selection mode stay, so the user can try again
  // with the same files. The row menu calls this outside selection mode too, where ending the
  // selection does no harm.
  const remove = async (files: readonly DocFile[]) => {
    if (await doFavoriteCancel(containerId, files)) endSelection();
  };
  const row = { key: 'favorite-cancel', title: t('取消收藏'), icon: 'icon_doc_favourite' };
  // Selection is tested first, so that a tap on a folder ticks it instead of entering it.
  const open = (file: DocFile) => {
    if (isSelecting) ticks.toggle(file);
    else if (file.folder) openFolder(context, file, { isReadOnly: true });
    else void openFavourite(context, file);
  };
  const text = (label: string, onPress: () => void) => <BarItems.RightBarItem text={label} onPress={onPress} />;
  // In selection mode the title shows the count or asks for a choice, and "全选" ticks just the
  // records that the list holds at that moment.
  const header = isSelecting
    ? {
        title: selected.length ? t('选中{{count}}项', { count: selected.length }) : t('请选择文件'),
        left: text(t('全选'), () => ticks.set(list.records)),
        right: text(t('取消'), endSelection),
      }
    : { title, right: text(t('选择'), () => setSelecting(true)) };

  return (
    <View style={styles.page}>
      <PageHeader {...header} onBack={() => storage.goBack(navigation)} />
      <RecordList
        list={list}
        empty={<NoDataView type={NoDataView.TYPE_NO_DATA_FAV} />}
        renderRow={({ item }) => (
          <FolderRow
            file={item}
            onPress={open}
            onMore={isSelecting ? undefined : () => RowMenu.sheet([row], () => void remove([item]), item.name)}
            onSelect={isSelecting ? ticks.toggle : undefined}
            selected={ticks.has(item)}
          />
        )}
      />
      {isSelecting && (
        <SelectionBar actions={[{ ...row, isOff: !selected.length, onPress: () => void remove(selected) }]} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
