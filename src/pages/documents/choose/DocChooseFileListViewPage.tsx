/*
 * Shows one folder of a document store and lets the user pick files from it. Pressing a folder
 * pushes this page again with the same `choice` object and a `deep` that is one higher, so the
 * page where the choice ends knows how many pages to close. In a single choice, pressing a file
 * ends it at once; otherwise files are ticked and confirmed in the bar at the bottom. Ticks belong
 * to one page and aren't passed on to subfolders.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color, inColumn } from '#/core/tokens';
import { FootBar } from '#/records';
import type { DocFile } from '#/services/documents';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons/icons';
import { RecordList } from '#/widgets/lists/RecordList';
import { useTicks } from '#/widgets/lists/useTicks';
import { Toast } from '#/widgets/overlay/Toast';
import { RowMenu } from '#/widgets/RowMenu';
import { FolderRow } from '../folder/FolderRow';
import { orderEntries } from '../folder/folderMenu';
import { openFile } from '../folder/runAction';
import { fileKey, useFolder } from '../folder/useFolder';
import { menuRow } from '../menuTexts';
import type { FolderPlace } from '../place';
import type { FileChoice } from './choice';

interface ChooseParams {
  place: FolderPlace;
  title: string;
  choice: FileChoice;
  /** The number of folders that the user has opened. */
  deep: number;
}

/** A folder from which the user chooses files. Its subfolders open in the same way. */
export default function DocChooseFileListViewPage({
  navigation,
  route,
}: {
  navigation: Navigator;
  route: { params: ChooseParams };
}) {
  const { place, title, choice, deep } = route.params;
  const { list, order, changeOrderType } = useFolder(place);
  const ticks = useTicks<DocFile>(fileKey);
  // Folders stay visible whatever `accepts` says, since it judges files by name and the user must
  // still reach the files inside.
  const shown = { ...list, records: list.records.filter((file) => file.folder || choice.accepts(file)) };
  // Derived from the visible records, so a ticked file that has left the list is neither counted
  // nor returned.
  const chosen = shown.records.filter(ticks.has);
  // Subfolders use the same order.
  const here = { ...place, order };

  const answer = (files: readonly DocFile[]) => {
    // The first page has `deep` 0, so one page is closed there; after opening two folders `deep`
    // is 2 and three are closed. This happens before `onDone`, so the callback runs after the
    // pages were told to close.
    storage.pop(navigation, deep + 1);
    choice.onDone(files.map(({ fileId, name }) => ({ fileId, objectId: fileId, name })));
  };

  // Serves both the row and its tick box. Folders are never ticked or returned.
  const press = (file: DocFile) => {
    if (!file.folder) {
      if (choice.single) answer([file]);
      else ticks.toggle(file);
      return;
    }
    // The subfolder's own rights replace those of this folder. If it has none, an empty object is
    // used, so the parent's rights aren't inherited.
    const inside = { ...here, fileId: file.fileId, userPrivilege: file.userPrivilege ?? {} };
    const next: ChooseParams = { place: inside, title: file.name, choice, deep: deep + 1 };
    storage.pushNext(navigation, 'DocChooseFileListViewPage', { ...next });
  };
  const confirm = () => (chosen.length ? answer(chosen) : Toast.info(t('请选择文件'), 1.5));
  // The menu is anchored to the pressed button, so nothing opens without one.
  const showOrder = (button?: View | null) => {
    const entries = orderEntries(order, changeOrderType);
    if (button) RowMenu.popover(button, entries, (key) => entries.find((entry) => entry.key === key)?.run());
  };
  // A press on the row chooses the file, so viewing it needs this separate menu. It has a single
  // entry, which is why the callback ignores the key.
  const look = (file: DocFile) =>
    RowMenu.sheet(
      [menuRow('info')],
      () => openFile({ navigation, page: 'DocEnterpriseFileListView', place, title }, file),
      file.name,
    );
  return (
    <View style={styles.page}>
      <PageHeader
        title={title}
        onBack={() => storage.goBack(navigation)}
        right={
          <BarItems.RightBarItem
            imageSource={loadIcon('icon_doc_more_white')}
            label={t('更多')}
            onPress={(_navigation, _event, pressed) => showOrder(pressed)}
          />
        }
      />
      <RecordList
        list={shown}
        style={inColumn.form}
        renderRow={({ item }) => (
          <FolderRow
            file={item}
            onPress={press}
            onMore={item.folder ? undefined : look}
            onSelect={item.folder || choice.single ? undefined : press}
            selected={ticks.has(item)}
          />
        )}
      />
      {!choice.single && (
        <FootBar actions={[{ text: `${t('确定')}(${chosen.length})`, tone: 'main', onPress: confirm }]} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
