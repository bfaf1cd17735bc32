/*
 * Loads one set of files and narrows it on the device by filter, search words and open folder. The
 * answer is fetched once as a single record, and listEntries derives the visible entries from it
 * whenever one of those inputs changes. Opening a folder only extends the path held in state,
 * while opening a file hands over to openFile. The breadcrumb and the back action shorten the same
 * path.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Breadcrumb } from '#/choosers/checkpoints/Breadcrumb';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { withColon } from '#/core/punctuation';
import type { MaybeNavigator } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import { openFile } from '#/preview/openFile';
import type { FileListParams } from '#/preview/places';
import { type BimFile, fetchData, parseBimFileName } from '#/services/bimFiles';
import { PendingView } from '#/transport/network/PendingView';
import { AppText } from '#/widgets/AppText';
import { type FilterInfo, FilterPaneView } from '#/widgets/filter/FilterPaneView';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { SearchAndFilter } from '#/widgets/search/SearchAndFilter';
import { useGoUp } from '#/widgets/tabs/useGoUp';
import { FileCards } from './FileCards';
import { countChosen, listEntries } from './listEntries';

const noFilter: FilterInfo = { groups: [] };

interface Props extends FileListParams {
  navigation: MaybeNavigator;
  /** Also shows the folders, and lets the user open them. */
  withFolders?: boolean;
}

/** The drawings or models of the project's latest version, with a search and a filter. */
export function FileBrowser({ navigation, withFolders = false, ...params }: Props) {
  const { docType, relevantData = {} } = params;
  const { buildingId, buildingDisable: isFixed, selectedSegment: segment, baseUrl: base } = relevantData;
  // useRecords works on lists, so the whole answer is wrapped as its only record and taken out
  // again below.
  const { records, loading, error, retry, reload } = useRecords({
    load: async () => [
      await fetchData({
        docType,
        segment,
        buildingId: buildingId ?? undefined,
        isFixed,
        base,
        withFolders: withFolders ? null : false,
      }),
    ],
    query: null,
  });
  const [loaded] = records;
  // Stays undefined until the user confirms a filter. Until then the groups of the loaded answer
  // apply, and afterwards the user's choice wins even over a newly loaded answer.
  const [chosenFilter, setFilter] = useState<FilterInfo>();
  const [words, setWords] = useState('');
  // The open folders from the outermost to the current one. Empty means the top level, where
  // folderId is undefined.
  const [path, setPath] = useState<{ id: Id; name: string }[]>([]);
  const filterInfo = chosenFilter ?? loaded?.filterInfo ?? noFilter;
  const folderId = path.at(-1)?.id;
  const files = useMemo(
    () => listEntries({ files: loaded?.allFiles ?? [], filterInfo, words, folderId }),
    [loaded, filterInfo, words, folderId],
  );

  // Moves to another folder. The search words are cleared with it, or they would go on narrowing
  // the entries of the new folder. Leaving the breadcrumb at index 1 of three open folders keeps
  // only the first.
  const openPath = (next: typeof path) => {
    setWords('');
    setPath(next);
  };
  // At the top level there is nothing to go up to, so no action is given and going back leaves the
  // page. This hook has to stay above the early returns, because React needs the same hooks to run
  // on every render.
  useGoUp(path.length ? () => openPath(path.slice(0, -1)) : undefined);

  // An answer can itself carry an error. While it is being loaded again, the pending view replaces
  // the old message; an answer without an error stays visible during a reload.
  if (!loaded || (loaded.error && loading !== undefined)) return <PendingView error={error} onRetry={retry} />;
  if (loaded.error) return <NoDataView text={loaded.error} onPress={reload} />;

  const open = (file: BimFile) => {
    if (!file.folder) return openFile(navigation, params, file);
    openPath([...path, { id: file.fileId, name: parseBimFileName(file.name) }]);
  };
  // Closing the pane without a result keeps the current filter.
  const chooseFilter = () => FilterPaneView.showFilterRight(filterInfo, (result) => result && setFilter(result));
  return (
    <View style={styles.page}>
      <SearchAndFilter
        words={words}
        placeholder={t('搜索文件名称')}
        onWords={setWords}
        chosen={countChosen(filterInfo)}
        onFilter={chooseFilter}
      />
      {!!loaded?.versionName && (
        <AppText style={styles.version}>{`${withColon(t('版本'))}${loaded.versionName}`}</AppText>
      )}
      {!words && <Breadcrumb path={path} onLeave={(index) => openPath(path.slice(0, index))} />}
      <FileCards files={files} docType={docType} onOpen={open} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  version: { paddingHorizontal: space.card, paddingTop: 8, color: color.textSecond, fontSize: font.note },
});
