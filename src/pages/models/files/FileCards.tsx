import { StyleSheet } from 'react-native';
import { DOCTYPE_MODEL, type DocType } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { reachesServer } from '#/services/reachesServer';
import { SectionedList } from '#/widgets/lists/SectionedList';
import { NoDataView } from '#/widgets/NoDataView';
import { FileCard, type ShownFile } from './FileCard';

interface Props<File> {
  files: readonly File[];
  docType: DocType;
  onOpen: (file: File) => void;
}

/** Drawings or models side by side, as many as the window holds. */
export function FileCards<File extends ShownFile & { fileId: Id }>({ files, docType, onOpen }: Props<File>) {
  if (!files.length) {
    const isModel = docType === DOCTYPE_MODEL;
    const onlineText = isModel ? t('暂无模型') : t('暂无图纸');
    // There may well be some on the server.
    const offlineText = isModel ? t('离线模型未下载') : t('离线图纸未下载');
    return (
      <NoDataView
        type={isModel ? NoDataView.TYPE_NO_DATA_MODEL : NoDataView.TYPE_NO_DATA_BLUEPRINT}
        text={reachesServer() ? onlineText : offlineText}
      />
    );
  }
  return (
    <SectionedList
      sections={[{ key: '', data: [...files] }]}
      rowKey={({ fileId }, index) => `${fileId}-${index}`}
      cardWidth={360}
      renderRow={({ item }) => <FileCard file={item} onPress={() => onOpen(item)} />}
      style={styles.list}
      contentStyle={styles.cards}
    />
  );
}

const styles = StyleSheet.create({ list: { flex: 1 }, cards: { paddingTop: 10 } });
