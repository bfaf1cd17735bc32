/*
 * Draws a folder and coordinates its modes: browsing, selecting files and choosing a target for a
 * copy or move. The list from useFolder passes through the search, and what the search leaves
 * decides what is shown, what can be selected and which files the bar's actions get. A press on an
 * entry goes to open, which acts by mode. Actions from an entry's menu and from the bar meet in
 * run, which hands endSelection to runAction.
 */
import { type ReactNode, useState } from 'react';
import { StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';
import { DOCTYPE_DOC, DOCTYPE_DRAWING, DOCTYPE_MODEL } from '#/core/constants';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { AboveBar, CreateBar, FootBar } from '#/records';
import type { DocFile } from '#/services/documents';
import { useReachesServer } from '#/transport/network/connection';
import { RecordList } from '#/widgets/lists/RecordList';
import { useTicks } from '#/widgets/lists/useTicks';
import { NoDataView } from '#/widgets/NoDataView';
import { RowMenu } from '#/widgets/RowMenu';
import { doNewFolder } from '../actions/names';
import { addFiles } from '../actions/transfers';
import { menuRow } from '../menuTexts';
import type { FolderPageName, FolderPlace, ListContext, Relocation } from '../place';
import { type Addition, actionsFor, actionsForAll, additionsIn, type EntryAction } from '../rights';
import { TransferTip } from '../transfers/TransferTip';
import { closeTargetPages, isTarget, relocate } from './chooseTarget';
import { FileSearch, useFileSearch } from './FileSearch';
import { FileTile } from './FileTile';
import { FolderHeader } from './FolderHeader';
import { FolderRow } from './FolderRow';
import { openFile, openFolder, runAction } from './runAction';
import { SelectionBar } from './SelectionBar';
import { fileKey, useFolder } from './useFolder';

interface Props {
  navigation: Navigator;
  page: FolderPageName;
  place: FolderPlace;
  title: string;
  /** Shown instead of the title, for example a menu of versions. */
  titleView?: ReactNode;
  /** This is the root folder of a store. */
  isRoot?: boolean;
  /**
   * Removes the menus and the create bar, and is passed on to the subfolders.
   */
  isReadOnly?: boolean;
  /** The user is choosing a target for these files, so only folders can be opened. */
  relocation?: Relocation;
}

/**
 * The actions behind the "more" button of the selection bar, in the order of its menu.
 */
const moreActions: EntryAction[] = ['copyto', 'moveto', 'favorite'];

/**
 * The placeholder by document type. It also appears if a search finds nothing, then with a text of
 * its own.
 */
const emptyTypes = {
  [DOCTYPE_MODEL]: NoDataView.TYPE_NO_DATA_MODEL,
  [DOCTYPE_DRAWING]: NoDataView.TYPE_NO_DATA_BLUEPRINT,
  [DOCTYPE_DOC]: NoDataView.TYPE_NO_DATA,
};

/**
 * The upper limit for the width of a tile. A window 360 wide gives 360 / 2 - 20 = 160, and from a
 * width of 520 on this limit applies.
 */
const widestTile = 240;

/** The files of a folder, with all actions for them. */
export function FolderScreen({ navigation, page, place, title, titleView, isRoot, isReadOnly, relocation }: Props) {
  const folder = useFolder(place);
  const { list } = folder;
  const ticks = useTicks<DocFile>(fileKey);
  const { width } = useWindowDimensions();
  // Render again when the network changes, because the available actions depend on it.
  useReachesServer();
  // Kept apart from the ticks, because the user can be selecting with nothing ticked yet.
  const [isSelecting, setSelecting] = useState(false);
  const search = useFileSearch(list);
  // Subfolders use the same order.
  const context: ListContext = { navigation, page, place: { ...place, order: folder.order }, title };
  // Actions don't apply to files that the search hides.
  const selected = search.list.records.filter(ticks.has);
  // This one value sets the component of the entries, the card width, the padding and the widths
  // of header and search field, so that they change together.
  const hasTiles = page === 'DocFileListView' && place.docType !== DOCTYPE_DOC && !EditionConfig.isForceListMode();

  // The ticks are cleared as well, or the next selection would start with the old files still
  // marked.
  const endSelection = () => {
    ticks.set([]);
    setSelecting(false);
  };
  // An entry's menu passes an array with one file, so that single files and selections take the
  // same path.
  const run = (action: EntryAction, files: readonly DocFile[]) => void runAction(context, action, files, endSelection);
  const showMore = (file: DocFile) =>
    RowMenu.sheet(actionsFor(page, place, file).map(menuRow), (key) => run(key as EntryAction, [file]), file.name);

  // While selecting, a press ticks folders too instead of opening them. During a relocation files
  // don't get here, since renderEntry gives them no handler. The relocation is handed to the
  // subfolder, so that the choice goes on there.
  const open = (file: DocFile) => {
    if (isSelecting) ticks.toggle(file);
    else if (!file.folder) openFile(context, file);
    else openFolder(context, file, { isReadOnly, relocation });
  };

  const renderEntry = (file: DocFile) => {
    // An entry has no menu of its own while another mode is active, nor if that menu would be
    // empty.
    const canMore = !isReadOnly && !isSelecting && !relocation && actionsFor(page, place, file).length > 0;
    // A callback that is left out takes its control away: without onMore there is no menu button,
    // without onSelect no check mark, and without onPress a tile can't be pressed.
    const entry = {
      file,
      onPress: relocation && !isTarget(relocation, file) ? undefined : open,
      onMore: canMore ? showMore : undefined,
      onSelect: isSelecting ? ticks.toggle : undefined,
      selected: ticks.has(file),
    };
    return hasTiles ? <FileTile {...entry} containerId={place.containerId} /> : <FolderRow {...entry} />;
  };

  // Based on the ticked files that are visible, the same ones that run receives below.
  const offered = actionsForAll(page, place, selected);
  const more = moreActions.filter((action) => offered.includes(action));
  // An action that isn't offered keeps its button, only switched off, so the others don't change
  // places.
  const barAction = (key: EntryAction) => ({
    ...menuRow(key),
    isOff: !offered.includes(key),
    onPress: () => run(key, selected),
  });
  const selectionActions = [
    barAction('download'),
    barAction('share'),
    {
      key: 'more',
      title: t('更多'),
      icon: 'icon_more_gray',
      isOff: !more.length,
      onPress: () =>
        RowMenu.sheet(
          more.map(menuRow),
          (key) => run(key as EntryAction, selected),
          t('{{count}}个文件', { count: selected.length }),
        ),
    },
    barAction('delete'),
  ];

  // An empty list also hides the create bar. While choosing a target, a folder can still be
  // created from the header.
  const additions = isSelecting || relocation || isReadOnly ? [] : additionsIn(page, place);
  const add = (key: string) => {
    if (key === 'newfolder') doNewFolder(place.containerId, place.fileId);
    else addFiles(key as Exclude<Addition, 'newfolder'>, place, title);
  };
  const createBar = additions.length > 0 && (
    <CreateBar onPress={(button) => RowMenu.popover(button, additions.map(menuRow), add)} />
  );

  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <FolderHeader
        {...{ context, folder, titleView, relocation, isReadOnly }}
        isFull={hasTiles}
        selection={
          isSelecting
            ? { count: selected.length, selectAll: () => ticks.set(search.list.records), end: endSelection }
            : undefined
        }
        startSelection={() => setSelecting(true)}
      />
      <AboveBar bar={createBar}>
        <RecordList
          list={search.list}
          renderRow={({ item }) => renderEntry(item)}
          // Two columns on a phone.
          cardWidth={hasTiles ? Math.min(widestTile, width / 2 - 20) : undefined}
          contentStyle={hasTiles && styles.tiles}
          header={list.records.length > 0 && <FileSearch {...search} isAboveTiles={hasTiles} />}
          empty={
            <NoDataView
              type={emptyTypes[place.docType]}
              text={search.words ? t('此文件夹中没有相关文件') : undefined}
            />
          }
        />
        <TransferTip onlyFailures={!isRoot} />
      </AboveBar>
      {isSelecting && <SelectionBar actions={selectionActions} />}
      {relocation && (
        <FootBar
          actions={[
            { text: t('取消'), onPress: () => closeTargetPages(navigation) },
            {
              text: relocation.action === 'moveto' ? t('移动到此处') : t('复制到此处'),
              tone: 'main',
              // The folder on this page is the target, which relocate takes from the context.
              onPress: () => void relocate(relocation, context),
            },
          ]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page }, tiles: { padding: 6 } });
