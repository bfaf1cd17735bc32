/*
 * Lists the deleted documents of one store page by page, with a row menu to restore or destroy a
 * single file and a header button to empty the trash. The handlers start the batch functions
 * without waiting for them and don't touch the list, which is set to reload on `documentsChanged`.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { documentsChanged } from '#/offline/documentTransfers';
import { type DocFile, getTrashFiles } from '#/services/documents';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { RowMenu } from '#/widgets/RowMenu';
import { doClear, doDestroy, doRecovery } from '../actions/batch';
import { FolderRow } from '../folder/FolderRow';
import { fileKey } from '../folder/useFolder';
import { type FolderParams, toFolderPlace } from '../place';

interface Props {
  navigation: Navigator;
  route: { params?: Partial<FolderParams> };
}

const reloadOn = [documentsChanged];

/**
 * Deleted documents, which can be restored or permanently deleted. The server checks the user's rights for each file.
 */
export default function DocProjectTrashListView({ navigation, route: { params = {} } }: Props) {
  const place = toFolderPlace(params);
  // `toFolderPlace` fills in missing root rights, so `params` must be looked at as well to tell
  // missing rights from refused ones. The button for emptying the trash is hidden only if root
  // rights were passed and lack `delete`.
  const { containerId, rootUserPrivilege } = place;
  const list = useRecords({
    // The page number is raised by one for the request: page 0 of the list is requested as 1.
    load: async (page) => {
      const content = await getTrashFiles(containerId, page + 1);
      // Only an empty page marks the end. With two pages of files, a third request returns nothing
      // and finishes the list.
      return { content, last: !content.length };
    },
    query: containerId,
    reloadOn,
    keyOf: fileKey,
  });
  const rows = [
    { key: 'recovery', title: t('还原'), icon: 'icon_doc_restore' },
    { key: 'destroy', title: t('彻底删除'), icon: 'icon_doc_delete' },
  ];
  // Any key other than `recovery` leads to permanent deletion, so a further row needs its own
  // branch here.
  const showMore = (file: DocFile) =>
    RowMenu.sheet(
      rows,
      (key) => void (key === 'recovery' ? doRecovery(place, [file]) : doDestroy(containerId, [file])),
      file.name,
    );
  return (
    <View style={styles.page}>
      <PageHeader
        title={params.title ?? t('回收站')}
        right={
          (rootUserPrivilege.delete || !params.rootUserPrivilege) && (
            <BarItems.RightBarItem text={t('清空', { context: 'trash' })} onPress={() => void doClear(containerId)} />
          )
        }
        onBack={() => storage.goBack(navigation)}
      />
      <RecordList
        list={list}
        empty={<NoDataView type={NoDataView.TYPE_NO_DATA_TRASH} />}
        renderRow={({ item }) => <FolderRow file={item} onMore={showMore} />}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
