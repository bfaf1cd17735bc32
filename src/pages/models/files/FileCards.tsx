/*
 * Lays out file cards in a list, or shows a message that fits the document type when there are no
 * files. It keeps no state and passes a pressed entry back to the caller.
 */
import { StyleSheet } from 'react-native';
import { DOCTYPE_MODEL, type DocType } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { SectionedList } from '#/widgets/lists/SectionedList';
import { NoDataView } from '#/widgets/NoDataView';
import { FileCard, type ShownFile } from './FileCard';

interface Props<File> {
  files: readonly File[];
  docType: DocType;
  /**
   * Receives the caller's own entry with all its fields, not just those that the card shows.
   */
  onOpen: (file: File) => void;
}

/** Drawings or models, in as many columns as the window has room for. */
export function FileCards<File extends ShownFile & { fileId: Id }>({ files, docType, onOpen }: Props<File>) {
  if (!files.length) {
    return docType === DOCTYPE_MODEL ? (
      <NoDataView type={NoDataView.TYPE_NO_DATA_MODEL} text={t('暂无模型')} />
    ) : (
      <NoDataView type={NoDataView.TYPE_NO_DATA_BLUEPRINT} text={t('暂无图纸')} />
    );
  }
  // All files form one section. The index is part of the row key so that a file listed twice still
  // gets distinct keys, such as 7-0 and 7-1.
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
