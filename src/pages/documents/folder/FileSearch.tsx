import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, column, inColumn } from '#/core/tokens';
import type { DocFile } from '#/services/documents';
import type { Records } from '#/widgets/lists/useRecords';
import { SearchField } from '#/widgets/search/SearchField';

interface Search {
  words: string;
  setWords: (words: string) => void;
  /** The files whose names contain all words. */
  list: Records<DocFile>;
}

export function useFileSearch(list: Records<DocFile>): Search {
  const [words, setWords] = useState('');
  const found = useMemo(() => {
    const wanted = words.toLowerCase().split(/\s+/).filter(Boolean);
    if (!wanted.length) return list;
    const holds = ({ name }: DocFile) => wanted.every((word) => name.toLowerCase().includes(word));
    return { ...list, records: list.records.filter(holds) };
  }, [list, words]);
  return { words, setWords, list: found };
}

/** A search for files of this folder by name. Above tiles it is as wide as the window, above rows as the column. */
export const FileSearch = ({ words, setWords, isAboveTiles }: Search & { isAboveTiles: boolean }) => (
  <View style={[styles.box, !isAboveTiles && inColumn.form]}>
    <SearchField value={words} placeholder={t('在此文件夹中搜索')} style={styles.field} onChangeText={setWords} />
  </View>
);

const styles = StyleSheet.create({
  box: { paddingHorizontal: 12, paddingVertical: 8, backgroundColor: color.white },
  field: { maxWidth: column.form },
});
