/*
 * Lists the files and folders of one version and downloads, updates or removes the ticked ones.
 * The loaded files become a FileTree. The current folder selects a part of it, and the filter and
 * the search words narrow that part to the visible rows. Ticks are kept by file id and resolved
 * into `chosen`, the files on which the actions at the bottom work. A tapped folder opens this
 * page again for that folder, while the breadcrumb changes `folderId` in place. The progress of
 * downloads does not pass through this component, because the rows listen for it themselves.
 */
import { useMemo, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, inColumn } from '#/core/tokens';
import {
  BlueprintPackageDownloader,
  FileTree,
  isSupportOfflineZip,
  managerOf,
  OfflinePackageDownloader,
  type StoredFile,
} from '#/offline/models';
import { emit } from '#/platform/events';
import { openFile } from '#/preview/openFile';
import { fileLists } from '#/preview/places';
import { ChooserBar } from '#/records/lists/ChooserBar';
import { filterBimFile, filterOfFiles } from '#/services/bimFiles';
import { reachesServer } from '#/transport/network/connection';
import { toastServerMessage } from '#/transport/showFailure';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { FolderBreadcrumbView } from '#/widgets/documents/FolderBreadcrumbView';
import { type FilterInfo, FilterPaneView } from '#/widgets/filter/FilterPaneView';
import { PageHeader } from '#/widgets/header/PageHeader';
import { RecordList } from '#/widgets/lists/RecordList';
import { useTicks } from '#/widgets/lists/useTicks';
import { NoDataView } from '#/widgets/NoDataView';
import { SearchAndFilter } from '#/widgets/search/SearchAndFilter';
import type { ChooserParams } from '../params';
import { pathTo } from './path';
import { FolderRow, PackageRow } from './rows';
import { packagesChanged } from './usePackages';
import { useVersionFiles } from './useVersionFiles';
import { VersionTitle } from './VersionTitle';

interface Props {
  navigation: Navigator;
  route: { params: ChooserParams };
}

/**
 * Ids are compared as text, so 12 and '12' give the same key.
 */
const fileKey = ({ fileId }: Pick<StoredFile, 'fileId'>) => String(fileId);

/** The files of a version: all of them for download, or those on the device for update or removal. */
export default function BimFileChooserOfflinePage({ navigation, route: { params } }: Props) {
  const { docType, baseUrl = docTypeToBaseUrl(docType), downloadedPage, pageType = 'PAGE_TYPE_DETAIL' } = params;
  const isModel = docType === DOCTYPE_MODEL;
  // Depends on the parameters alone, so it stays the same when the breadcrumb changes `folderId`.
  // It decides whether the header can offer other versions.
  const isTop = !params.fileId || sameId(params.fileId, 0);
  const [folderId, openFolder] = useState<Id | undefined>(isTop ? undefined : params.fileId);
  const [chosenVersion, chooseVersion] = useState<Id>();
  const [filterInfo, setFilter] = useState<FilterInfo>();
  const [words, setWords] = useState('');
  const ticks = useTicks<StoredFile>(fileKey);

  const loaded = useVersionFiles({ params, baseUrl, chosenVersion, isTop, keyOf: fileKey });
  const { offered, version, versionId, files, packages } = loaded;
  const tree = useMemo(() => new FileTree(files), [files]);
  // Until the user confirms a filter, it is derived from the files and follows them. A confirmed
  // filter stays until another version is chosen.
  const filter = useMemo(() => filterInfo ?? filterOfFiles(files), [filterInfo, files]);
  // A search covers everything below the current folder. Without search words, the list shows just
  // the direct children.
  const inFolder = words ? tree.filesUnder(folderId) : tree.childrenOf(folderId);
  // `buildings` and `specials` are counted together for the filter button: 2 buildings and 1
  // special give 3.
  const { dataList, buildings, specials } = filterBimFile(inFolder, filter, words);
  // Keeps the loading state of the full list but shows the filtered records. The search bar and
  // the bottom bar check `loaded.list.records` instead, so they remain when a filter matches
  // nothing and the user can still change it.
  const list = { ...loaded.list, records: dataList };

  // The initializer runs once per mounted page, so the rows and the actions share one downloader
  // across renders.
  const [downloader] = useState(() => (isModel ? new OfflinePackageDownloader() : new BlueprintPackageDownloader()));
  /** A ticked folder stands for its files. Documents of other types are left out, because they have no packages. */
  const chosen = list.records
    .filter(ticks.has)
    .flatMap((file) => (file.folder ? tree.filesUnder(file.fileId) : file))
    .filter(({ suffix, name }) => isSupportOfflineZip(suffix ?? name.split('.').pop()));
  // `every` is true for an empty list, so the length is checked to keep the box for all entries
  // from being ticked when there are no rows.
  const isAll = list.records.length > 0 && list.records.every(ticks.has);
  // Empty until the packages on the device have been read, which keeps the update action off.
  const outdated = chosen.filter((file) => packages?.updateOf(file, versionId).isNeedUpdate);

  const showVersion = (id: Id) => {
    // The filter lists the buildings of the previous version.
    setFilter(undefined);
    chooseVersion(id);
  };

  const removeChosen = async () => {
    const manager = managerOf(docType);
    // An update that is still being downloaded would bring the file back.
    await downloader.stopDownload(chosen, versionId);
    // The files are deleted one after another. The first failure ends the loop and reaches the
    // handler in `askToRemove`, so the ticks remain for another attempt.
    for (const file of chosen) await manager.deleteModel(file, versionId);
    ticks.set([]);
    // `usePackages` reloads on this topic. Without it, the rows would go on showing the sizes and
    // pictures of removed packages.
    emit(packagesChanged);
  };
  const askToRemove = () =>
    ActionModal.alertConfirm(t('确定要删除吗？'), undefined, undefined, {
      text: t('移除'),
      // The promise is not awaited by the dialog, so its failure has to be caught here to reach
      // the user.
      onPress: () => void removeChosen().catch((error) => toastServerMessage(error, t('删除失败！'))),
    });
  // Returns at once. The rows show the progress through `useTransfer`.
  const download = (wanted: readonly StoredFile[]) => void downloader.downloadMultiItems(wanted, versionId);

  // Removal applies to all chosen files, an update just to the outdated ones: with 5 chosen and 2
  // outdated, 5 are removed or 2 are downloaded. The update needs the server, so it is left out
  // when that cannot be reached.
  const actions = downloadedPage
    ? [
        { text: t('移除'), isOff: !chosen.length, onPress: askToRemove },
        ...(reachesServer() ? [{ text: t('更新'), isOff: !outdated.length, onPress: () => download(outdated) }] : []),
      ]
    : [{ text: t('缓存'), isOff: !chosen.length, onPress: () => download(chosen) }];

  const open = (file: StoredFile) => {
    const { fileId, name } = file;
    if (file.folder) {
      // Spread after `params` below, so the new page gets this folder and the version shown now,
      // not those with which this page was opened. `fileName` gives it a title before its tree is
      // loaded.
      const folder = { version, versionList: offered, fileId, fileName: name };
      storage.pushNext(navigation, 'BimFileChooserOfflinePage', { ...params, baseUrl, ...folder });
    } else {
      const list = isModel ? fileLists.model : fileLists.drawing;
      // `workspaceId` is set to the version shown, whatever the file record itself contains.
      openFile(navigation, { ...list, relevantData: { pageType, baseUrl } }, { ...file, workspaceId: versionId });
    }
  };

  const path = pathTo(tree, folderId);
  // The folder's own name comes first, then the name passed by the previous page, then a general
  // title.
  const title = path.at(-1)?.name ?? params.fileName ?? (isModel ? t('模型') : t('图纸'));
  const emptyType = isModel ? NoDataView.TYPE_NO_DATA_MODEL : NoDataView.TYPE_NO_DATA_BLUEPRINT;
  const rows = (
    <RecordList
      list={list}
      header={
        loaded.list.records.length > 0 && (
          <SearchAndFilter
            words={words}
            placeholder={t('搜索文件名称')}
            onWords={setWords}
            style={inColumn.form}
            chosen={buildings.length + specials.length}
            onFilter={() => FilterPaneView.showFilterRight(filter, (result) => result && setFilter(result))}
          />
        )
      }
      empty={<NoDataView type={emptyType} />}
      renderRow={({ item: file }) => {
        // The capital letter matters: JSX would take a lower-case name for a built-in element
        // instead of this variable.
        const Row = file.folder ? FolderRow : PackageRow;
        return (
          <Row
            {...{ file, versionId, tree, packages, downloader }}
            selected={ticks.has(file)}
            onSelect={() => ticks.toggle(file)}
            onPress={() => open(file)}
          />
        );
      }}
    />
  );
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader
        title={isTop && version ? <VersionTitle {...{ version, versions: offered }} onChoose={showVersion} /> : title}
        onBack={() => storage.goBack(navigation)}
      />
      {path.length > 0 ? (
        <FolderBreadcrumbView
          data={path}
          childView={rows}
          onItemClick={(folder) => {
            // Ticks belong to the rows of the folder that is being left. If they were kept, they
            // would be active again on return to it.
            ticks.set([]);
            openFolder(folder.fileId);
          }}
        />
      ) : (
        rows
      )}
      {loaded.list.records.length > 0 && (
        <ChooserBar isAll={isAll} onAll={() => ticks.set(isAll ? [] : list.records)} actions={actions} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
