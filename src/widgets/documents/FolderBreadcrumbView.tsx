import { type ReactNode, useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { asCurrent } from '../asCurrent';
import { loadIcon } from '../icons/icons';

interface Folder {
  fileId: Id;
  name: string;
}

/** A folder in the path. `dir` contains the folders on the same level. */
export interface BreadcrumbEntry extends Folder {
  dir: Folder[];
}

interface Props {
  /** The path, starting with the root. */
  data: BreadcrumbEntry[];
  /** The list below the bar. */
  childView: ReactNode;
  /** Called with the folder that replaces the one at `index` in the path. */
  onItemClick: (folder: Folder, index: number) => void;
}

/** The path of a folder. A tap on one of its folders shows the others on the same level. */
export function FolderBreadcrumbView({ data, childView, onItemClick }: Props) {
  const [open, setOpen] = useState<{ entry: BreadcrumbEntry; index: number } | null>(null);
  const tint = AppTheme.labelTextActionColor;
  const close = () => setOpen(null);
  return (
    <View style={styles.view}>
      {data.length > 0 && (
        <ScrollView
          horizontal
          style={styles.bar}
          contentContainerStyle={styles.path}
          showsHorizontalScrollIndicator={false}
        >
          {data.map((entry, index) => {
            const last = index === data.length - 1;
            return (
              <Pressable
                key={entry.fileId}
                role="button"
                aria-expanded={open?.index === index}
                style={styles.entry}
                onPress={() => (open && sameId(open.entry.fileId, entry.fileId) ? close() : setOpen({ entry, index }))}
              >
                <AppText style={last ? { color: tint } : styles.parent}>
                  {last ? ` ${entry.name}` : ` ${entry.name} ->`}
                </AppText>
                {last && (
                  <Image
                    source={loadIcon('icon_drawer_arrow_down')}
                    style={styles.arrow}
                    tintColor={tint}
                    resizeMode="contain"
                  />
                )}
              </Pressable>
            );
          })}
        </ScrollView>
      )}
      <View style={styles.list}>
        {childView}
        {open && (
          <>
            <Pressable
              role="button"
              aria-label={t('关闭')}
              style={[StyleSheet.absoluteFill, styles.veil]}
              onPress={close}
            />
            <ScrollView style={styles.folders}>
              {open.entry.dir.map((folder) => {
                const selected = sameId(folder.fileId, open.entry.fileId);
                return (
                  <Pressable
                    key={folder.fileId}
                    role="button"
                    {...asCurrent(selected)}
                    style={({ pressed }) => [styles.folder, pressed && styles.pressed]}
                    onPress={() => {
                      close();
                      onItemClick(folder, open.index);
                    }}
                  >
                    <AppText style={[styles.name, selected && { color: tint }]}>{folder.name}</AppText>
                    {selected && (
                      <Image source={loadIcon('icon_choose_list_selected')} style={styles.tick} tintColor={tint} />
                    )}
                  </Pressable>
                );
              })}
            </ScrollView>
          </>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  view: { flex: 1 },
  bar: { ...inColumn.form, flexGrow: 0, minHeight: size.choiceRow, backgroundColor: '#f9f9f9' },
  path: { alignItems: 'center', paddingLeft: 15 },
  entry: { minHeight: size.choiceRow, minWidth: size.target, flexDirection: 'row', alignItems: 'center' },
  parent: { color: color.hint },
  arrow: { width: 11, height: 5, marginLeft: 4 },
  list: { flex: 1 },
  veil: { backgroundColor: '#00000033' },
  folders: { position: 'absolute', top: 0, left: 0, right: 0, maxHeight: 192, backgroundColor: color.white },
  folder: { minHeight: size.choiceRow, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 20 },
  pressed: { backgroundColor: color.line },
  name: { flex: 1, color: '#565656', fontSize: font.body },
  tick: { width: 21, height: 14 },
});
