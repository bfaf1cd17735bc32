/*
 * Lists the stored files grouped by module, one row for each code. The rows come from the database
 * of the file engine and cannot be pressed, since they get no handler.
 */
import { formatDataSize } from '#/core/constants';
import { t } from '#/core/i18n';
import { inColumn, space } from '#/core/tokens';
import { fileEngine } from '#/offline/fileTasks';
import { DocFolderItemView } from '#/widgets/documents/DocItemView';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { OfflinePage, type OfflinePageProps } from '../OfflinePage';

/**
 * The engine is looked up on each load, and ready() is awaited before the database is queried.
 */
const loadModules = async () => {
  const { ready, database } = fileEngine();
  await ready();
  return database.fileGroupByKey('moduleCode');
};

/** Shows the number of files that each module has on the device, and their total size. */
export function DBFileListPage({ navigation, route }: OfflinePageProps) {
  // The module code is the key because the query groups by it. An empty code is shown as a dash.
  const list = useRecords({ load: loadModules, query: null, keyOf: ({ moduleCode }) => moduleCode });
  return (
    <OfflinePage navigation={navigation} title={route?.params?.title ?? t('目录浏览')}>
      <RecordList
        list={list}
        contentStyle={{ ...inColumn.form, padding: space.settings }}
        renderRow={({ item: { moduleCode, count, total } }) => (
          <DocFolderItemView content={moduleCode || '-'} time={`${count} | ${formatDataSize(total)}`} />
        )}
      />
    </OfflinePage>
  );
}
