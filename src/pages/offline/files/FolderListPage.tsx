/*
 * Browses folders on the device, one page for each level. The route decides which folder is read,
 * and its entries are sorted into folders first and files after them. Pressing a folder pushes
 * this page again with the new path, while pressing a file or its menu hands over to the file
 * actions. The path stands above the list, and again below it, where a long press copies it.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { formatDataSize, formatUnixtimestamp } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font, inColumn, lineHeight, space } from '#/core/tokens';
import { fileEngine, OfflineFileStore } from '#/offline/fileTasks';
import { exists, type FileEntry, readDir } from '#/platform/storage/files';
import { AppText } from '#/widgets/AppText';
import { DocFileItemView, DocFolderItemView } from '#/widgets/documents/DocItemView';
import { DocMoreView } from '#/widgets/documents/DocMoreView';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { OfflinePage, type OfflinePageProps } from '../OfflinePage';
import { copy, manageEntry, openEntry } from './fileActions';

interface Params {
  /**
   * An explicit path wins over both isRoot flags.
   */
  folder?: string;
  /** Shows the root of the store if no folder is given. */
  isRoot?: boolean;
  title?: string;
  /** Configuration of the settings row that opened the page. */
  config?: { isRoot?: boolean };
}

interface Props extends OfflinePageProps {
  route?: { params?: Params };
  /**
   * Whether the menu of a .db file offers to copy it to the project's files.
   */
  copiesDatabases?: boolean;
}

/**
 * Sorts a copy, because sort() changes the array it is called on.
 */
const oldestFirst = (entries: FileEntry[]) => [...entries].sort((a, b) => a.mtime - b.mtime);

const loadFolder = async (folder: string): Promise<FileEntry[]> => {
  // A folder that does not exist yet is shown as empty instead of as an error.
  const entries = (await exists(folder)) ? await readDir(folder) : [];
  // The first pass keeps the folders, the second the files. Folders a (mtime 5) and b (mtime 2)
  // with a file c (mtime 1) therefore give b, a, c.
  const [folders, files] = [true, false].map((wanted) => entries.filter(({ isDirectory }) => isDirectory === wanted));
  return [folders, files].flatMap((some = []) => oldestFirst(some));
};

/**
 * Folders have no size here, and an mtime of 0 is left out. A file gives size and time joined by a
 * bar, a folder only the time, and a folder without a time an empty string.
 */
const factsOf = ({ size, mtime, isDirectory }: FileEntry) =>
  [!isDirectory && formatDataSize(size), mtime && formatUnixtimestamp(mtime)].filter(Boolean).join(' | ');

/** Shows the contents of a folder on the device, for troubleshooting. */
export function FolderListPage({ copiesDatabases = true, ...page }: Props) {
  const { navigation, route } = page;
  // The flag in config counts only if the route does not set isRoot itself, so an explicit false
  // is kept.
  const { title = t('目录浏览'), folder: named, config, isRoot = config?.isRoot } = route?.params ?? {};
  // Without a path or a flag, the page shows the folder of the current project. The engine is not
  // asked for if one of the others applies.
  const folder = named ?? (isRoot ? OfflineFileStore.rootPath : fileEngine().store.projectPath);
  // Paths are unique within a folder, so they serve as keys.
  const list = useRecords({ load: () => loadFolder(folder), query: null, keyOf: ({ path }) => path });

  // The menu gets list.reload, which runs after a successful deletion so that the row disappears.
  const renderRow = ({ item }: { item: FileEntry }) => {
    const { name, path, isDirectory } = item;
    const facts = { content: name, time: factsOf(item) };
    const openFolder = () => storage.pushNext(navigation, 'FolderListPage', { folder: path, title: name });
    return (
      <View style={styles.row}>
        <View style={styles.entry}>
          {isDirectory ? (
            <DocFolderItemView {...facts} onPress={openFolder} />
          ) : (
            <DocFileItemView {...facts} ext={name} onPress={() => openEntry(item, navigation)} />
          )}
        </View>
        <DocMoreView name={name} onMore={() => manageEntry(item, navigation, copiesDatabases, list.reload)} />
      </View>
    );
  };
  return (
    <OfflinePage navigation={navigation} title={title}>
      <AppText style={styles.path} numberOfLines={1} ellipsizeMode="head">
        {folder}
      </AppText>
      <RecordList list={list} renderRow={renderRow} contentStyle={inColumn.form} />
      <Pressable role="button" style={styles.foot} onLongPress={() => void copy(folder)}>
        <AppText style={styles.hint}>{t('当前目录：(长按复制到剪贴板)')}</AppText>
        <AppText style={styles.hint}>{folder}</AppText>
      </Pressable>
    </OfflinePage>
  );
}

/**
 * The same browser, but its menu does not offer to copy databases.
 */
export const DBTaskListPage = (props: Props) => <FolderListPage {...props} copiesDatabases={false} />;

const styles = StyleSheet.create({
  path: { paddingHorizontal: space.settings, paddingVertical: 8, color: color.textSecond, fontSize: font.note },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.settings,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.white,
  },
  entry: { flex: 1 },
  foot: { padding: space.settings, backgroundColor: color.white },
  hint: { color: color.textSecond, fontSize: font.note, lineHeight: lineHeight(font.note) },
});
