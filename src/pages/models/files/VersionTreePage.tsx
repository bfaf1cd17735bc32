/*
 * Lets the user pick a module, then one of its versions, and browse the files in it. The three
 * lists depend on each other: the chosen module gives the base address for the versions, and the
 * chosen version together with the open folder decides which files are loaded. A step whose input
 * is not known yet yields an empty list without a request. Errors and loading states of all three
 * are merged into one content area, and a chosen file is opened in the version picked here.
 */
import { useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { BuildingUnitPopupView } from '#/choosers/checkpoints/BuildingUnitPopupView';
import { DOCTYPE_DRAWING } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, column, size, space } from '#/core/tokens';
import { openFile } from '#/preview/openFile';
import type { FileListParams } from '#/preview/places';
import {
  getAvailableModulesCode,
  getDocsRootChildrensWithFileId,
  getDrawdingInfoWithModuleCode,
  searchBimFile,
} from '#/services/bimFiles';
import { getDocsRoot, getHistoryVersions } from '#/services/documents';
import { PageHeader } from '#/widgets/header/PageHeader';
import { FailedView } from '#/widgets/lists/FailedView';
import { useChosen } from '#/widgets/lists/useChosen';
import { type Records, useRecords } from '#/widgets/lists/useRecords';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { SearchField } from '#/widgets/search/SearchField';
import { FileCards } from './FileCards';
import { fileListTitle } from './fileLists';

interface Props {
  navigation: Navigator;
  route: { params: FileListParams & { title?: string } };
}

/**
 * Everything that decides which files are listed. It serves as the query of the file list.
 */
interface Place {
  base?: string;
  versionId?: Id;
  /** The open folder. Undefined at the top level. */
  folderId?: Id;
}

/**
 * Lists the entries of one folder. Until both module and version are known, the result is empty
 * and nothing is requested.
 */
const loadFolder = async ({ base, versionId, folderId }: Place) => {
  if (!base || !versionId) return [];
  // At the top level the version's root folder has to be looked up first, which costs one more
  // request. If the root has no id, the list is empty.
  const id = folderId ?? (await getDocsRoot(storage.loadProject(), versionId, base)).fileId;
  return id ? getDocsRootChildrensWithFileId(versionId, base, id) : [];
};

/** One part of the bar above the files. It shows the current choice, and a tap opens a menu of the others. */
function Choice<Entry extends object>(props: {
  list: Records<Entry>;
  chosen?: Entry;
  textOf: (entry: Entry) => string;
  onChoose: (entry: Entry) => void;
}) {
  const { list, chosen, textOf, onChoose } = props;
  // Nothing is chosen until the list has loaded, so this part of the bar stays out until then.
  if (!chosen) return null;
  // The menu gets copies with an added text, but the selected index is found by identity. The
  // chosen entry therefore has to be an element of list.records itself, as indexOf would give -1
  // for a copy.
  return (
    <BuildingUnitPopupView
      menuList={list.records.map((entry) => ({ ...entry, text: textOf(entry) }))}
      selectedIndex={list.records.indexOf(chosen)}
      headerStyles={styles.choice}
      onSelected={onChoose}
    />
  );
}

/** The drawings or models of any module and version. The caller provides the page that opens the chosen file. */
export default function BimFileHistoryVersionTreePage({ navigation, route: { params } }: Props) {
  // The title is only for the header. The rest of the parameters is handed on when a file is
  // opened.
  const { title = fileListTitle(params.docType), ...list } = params;
  const [folderId, openFolder] = useState<Id>();
  const [words, setWords] = useState('');

  // Selects which modules are offered, and is also the query of their list.
  const tag = params.docType === DOCTYPE_DRAWING ? 'DRAWING' : 'MODEL';
  const modules = useRecords({
    load: async () => getDrawdingInfoWithModuleCode(await getAvailableModulesCode(tag)),
    query: tag,
    keyOf: ({ code }) => code,
  });
  const [module, chooseModule] = useChosen(modules);
  // Undefined while no module is chosen, or if the module has no address. Versions and files are
  // then both empty.
  const base = module?.extData?.baseUrl;
  const versions = useRecords({
    load: async () => (base ? getHistoryVersions(storage.loadProject(), base) : []),
    query: base,
    keyOf: (version) => String(version.versionId),
  });
  const [version, chooseVersion] = useChosen(versions);
  const versionId = version?.versionId;
  // Module, version and folder are one query, and the load takes them from its argument, so it
  // works with the place it was asked for and not with a later choice.
  const files = useRecords({
    load: (_, place: Place) => loadFolder(place),
    query: { base, versionId, folderId },
    keyOf: (file) => String(file.fileId),
  });

  // Kept in the order of dependence. If the modules fail, the later lists are merely empty, so the
  // first error found belongs to the step whose retry can help.
  const steps = [modules, versions, files];
  const failed = steps.find(({ error }) => error);
  // Files that are already there win over an error or a running load. Without files an error comes
  // first, then the loading view, and only when all steps are finished does the empty message of
  // FileCards appear.
  const content = () => {
    const isThere = files.records.length > 0;
    if (!isThere && failed) return <FailedView error={failed.error} onRetry={failed.retry} />;
    if (!isThere && steps.some(({ loading }) => loading !== undefined)) return <LoadingView />;
    // The search covers only the loaded entries of the open folder, not the folders below it.
    const shown = words ? searchBimFile(files.records, words) : files.records;
    // A press clears the search first, so that an opened folder shows all its entries. For a file,
    // the chosen module's address replaces the one in relevantData, while its other fields are
    // kept.
    return (
      <FileCards
        files={shown}
        docType={params.docType}
        onOpen={(file) => {
          setWords('');
          if (file.folder) openFolder(file.fileId);
          // Pass the version, because the file may be missing from the latest one.
          else
            openFile(
              navigation,
              { ...list, relevantData: { ...list.relevantData, baseUrl: base } },
              { ...file, workspaceId: versionId },
            );
        }}
      />
    );
  };
  // The choices of module and version are offered only at the top level, because the id of an open
  // folder was taken from the files of the current choice.
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader title={title} column="full" onBack={() => storage.goBack(navigation)} />
      {folderId === undefined && (
        <View style={styles.bar}>
          <Choice list={modules} chosen={module} textOf={({ name }) => name} onChoose={chooseModule} />
          <Choice
            list={versions}
            chosen={version}
            textOf={({ versionName = '' }) => versionName}
            onChoose={chooseVersion}
          />
        </View>
      )}
      <View style={styles.head}>
        <SearchField value={words} placeholder={t('搜索文件名称')} style={styles.search} onChangeText={setWords} />
      </View>
      {content()}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  bar: { flexDirection: 'row', minHeight: size.choiceRow, backgroundColor: color.white },
  choice: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  head: { paddingHorizontal: space.card, paddingVertical: 8, backgroundColor: color.white },
  search: { maxWidth: column.form },
});
