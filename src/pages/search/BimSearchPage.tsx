/*
 * Searches one model version for drawings or models whose names match the words, and opens the
 * file that is pressed. The route's data type decides twice: which suffix is searched, and in
 * which file list the result opens. Words pass from the shared search page into the result list,
 * and the pressed file comes back through `onOpen`, where the version and the page type are added.
 */
import { Pressable, StyleSheet } from 'react-native';
import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, font, inColumn, space } from '#/core/tokens';
import { openFile } from '#/preview/openFile';
import { fileLists } from '#/preview/places';
import { rememberSearch } from '#/records/search/actions';
import { BaseSearchPage } from '#/records/search/BaseSearchPage';
import { getSearchType, type SearchParams } from '#/records/search/searchTypes';
import { searchModuleBlueprint } from '#/services/models';
import { requireList } from '#/transport/request';
import { AppText } from '#/widgets/AppText';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { NoDataView } from '#/widgets/NoDataView';
import { type FoundFile, withoutMarks } from './withoutMarks';

interface Params extends SearchParams {
  modelVersionId?: Id;
}

interface Props {
  navigation: Navigator;
  route: { params?: Params };
}

interface FilesProps {
  keywords: string;
  params: Params;
  onOpen: (file: FoundFile) => void;
}

function Files({ keywords, params, onOpen }: FilesProps) {
  const { dataType, modelVersionId = '' } = params;
  // `BimSearchPage` makes the same comparison when it opens a file. The two must agree, or a
  // drawing would be opened as a model.
  const isDrawing = dataType === '图纸文件';
  const list = useRecords({
    load: async () => {
      const suffix = isDrawing ? 'dwg' : 'rvt';
      const project = storage.loadProject();
      // Drawings are searched as `dwg` with false as the last argument, everything else as `rvt`
      // with true.
      const reply = await searchModuleBlueprint(project, modelVersionId, keywords, suffix, !isDrawing);
      // The reply has to pass `requireList` before it is mapped. The marks are removed here, once,
      // so that the row and the opened file get the same cleaned entry.
      return (requireList(reply) as FoundFile[]).map(withoutMarks);
    },
    query: null,
    // Rows are told apart by `fileId`, so two files with the same name remain two rows.
    keyOf: ({ fileId }) => String(fileId),
  });
  return (
    <RecordList
      list={list}
      empty={<NoDataView text={t('很抱歉，没有找到相关的内容')} />}
      renderRow={({ item }) => (
        <Pressable
          role="button"
          style={({ pressed }) => [styles.row, pressed && styles.pressed]}
          onPress={() => onOpen(item)}
        >
          <ThumbnailImage objectId={item.objectId} url={item.thumbnailUrl} style={styles.picture} />
          <AppText style={styles.name}>{item.name}</AppText>
        </Pressable>
      )}
    />
  );
}

/** Searches the drawings or models of one version by name. */
export default function BimSearchPage({ navigation, route }: Props) {
  const dispatch = useDispatch();
  // A route without params is treated as an empty set. With no `dataType`, the page then searches
  // for models.
  const params = route.params ?? {};
  const { dataType, modelVersionId, pageType } = params;
  // The same value names the page's search type and the remembered words, so both use one history.
  const type = getSearchType(params) ?? '';
  // The shared list entries are copied, not changed. A drawing keeps the caller's `pageType`,
  // while a model gets `PAGE_TYPE_DETAIL`. The file is spread last: with version 5, a file that
  // names workspace 3 opens in 3, and one without that member opens in 5.
  const open = (file: FoundFile) => {
    const list =
      dataType === '图纸文件'
        ? { ...fileLists.drawing, relevantData: { pageType } }
        : { ...fileLists.model, relevantData: { pageType: 'PAGE_TYPE_DETAIL' } };
    // Without a network, the search also finds downloaded files of older versions, which name theirs.
    openFile(navigation, list, { workspaceId: modelVersionId, ...file });
  };
  return (
    <BaseSearchPage
      navigation={navigation}
      route={route}
      type={type}
      search={(words) => dispatch(rememberSearch(words, type))}
      renderContent={(words) => <Files keywords={words} params={params} onOpen={open} />}
    />
  );
}

/**
 * The height of a row is only a minimum, so a long name can wrap and make the row taller.
 * `pressed` is applied after `row`, which lets its background win.
 */
const styles = StyleSheet.create({
  row: {
    ...inColumn.reading,
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: space.row,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.row,
  },
  pressed: { backgroundColor: color.line },
  picture: { width: 48, height: 48 },
  name: { flex: 1, color: color.text, fontSize: font.value },
});
