/*
 * Draws a scrolling list of files with icon and name, low enough to fit into a dialog.
 */
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { color, font } from '#/core/tokens';
import type { DocFile } from '#/services/documents';
import { AppText } from '#/widgets/AppText';
import { fileIcon } from '#/widgets/documents/fileIcon';
import { loadIcon } from '#/widgets/icons/icons';

/**
 * Used for the rows and for the limit of the list, so that both change together.
 */
const rowHeight = 28;

/** The files that the user may not copy or move. Four are visible, the others can be scrolled to. */
export const RefusedFiles = ({ files }: { files: readonly DocFile[] }) => (
  <ScrollView style={styles.list}>
    {files.map(({ fileId, name, folder }) => (
      <View key={fileId} style={styles.row}>
        <Image source={folder ? loadIcon('file_folder') : fileIcon(name)} style={styles.icon} />
        <AppText style={styles.name} numberOfLines={1}>
          {name}
        </AppText>
      </View>
    ))}
  </ScrollView>
);

/**
 * The limit is 4.5 * 28 = 126, so a fifth row is cut in half, which hints that the list can be
 * scrolled.
 */
const styles = StyleSheet.create({
  list: { flexGrow: 0, maxHeight: 4.5 * rowHeight, marginHorizontal: 20, marginVertical: 10 },
  row: { minHeight: rowHeight, flexDirection: 'row', alignItems: 'center', gap: 8 },
  icon: { width: 20, height: 20 },
  name: { flex: 1, fontSize: font.body, color: color.text },
});
