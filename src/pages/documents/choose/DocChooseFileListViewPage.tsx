import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color, inColumn } from '#/core/tokens';
import { FootBar } from '#/pages/common/records';
import type { DocFile } from '#/services/documents';
import { PageHeader } from '#/widgets/header/PageHeader';
import { RecordList } from '#/widgets/lists/RecordList';
import { useTicks } from '#/widgets/lists/useTicks';
import { Toast } from '#/widgets/Toast';
import { FolderRow } from '../folder/FolderRow';
import type { FolderPlace } from '../folder/place';
import { fileKey, useFolder } from '../folder/useFolder';
import type { FileChoice } from './choice';

export interface ChooseParams {
  place: FolderPlace;
  title: string;
  choice: FileChoice;
  /** How many folders the user has gone into. */
  deep: number;
}

/** A folder out of which files are chosen; its folders open likewise. */
export default function DocChooseFileListViewPage({
  navigation,
  route,
}: {
  navigation: Navigator;
  route: { params: ChooseParams };
}) {
  const { place, title, choice, deep } = route.params;
  const { list } = useFolder(place);
  const ticks = useTicks<DocFile>(fileKey);
  const shown = { ...list, records: list.records.filter((file) => file.folder || choice.accepts(file)) };

  const press = (file: DocFile) => {
    if (!file.folder) {
      if (choice.single) ticks.set(ticks.has(file) ? [] : [file]);
      else ticks.toggle(file);
      return;
    }
    const inside = { ...place, fileId: file.fileId, userPrivilege: file.userPrivilege ?? {} };
    const next: ChooseParams = { place: inside, title: file.name, choice, deep: deep + 1 };
    storage.pushNext(navigation, 'DocChooseFileListViewPage', { ...next });
  };
  const confirm = () => {
    const chosen = shown.records.filter(ticks.has);
    if (!chosen.length) {
      Toast.info(t('请选择文件'), 1.5);
      return;
    }
    storage.pop(navigation, deep + 1);
    choice.onDone(chosen.map(({ fileId, name }) => ({ fileId, objectId: fileId, name })));
  };
  return (
    <View style={styles.page}>
      <PageHeader title={title} onBack={() => storage.goBack(navigation)} />
      <RecordList
        list={shown}
        style={inColumn.form}
        renderRow={({ item }) => (
          <FolderRow
            file={item}
            onPress={press}
            onSelect={item.folder ? undefined : press}
            selected={ticks.has(item)}
          />
        )}
      />
      <FootBar actions={[{ text: t('确定'), tone: 'main', onPress: confirm }]} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
