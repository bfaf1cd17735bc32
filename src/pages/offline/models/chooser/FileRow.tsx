/*
 * Draws one row for a file or folder: an optional box, a picture, the name with one line of
 * details, and whatever the caller puts at the right. The row holds no data about downloads; the
 * caller passes the problem, the update mark and the selection in. The picture falls back in
 * steps, from the package to the server to an icon, and remembers which addresses failed.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color, font, size, space } from '#/core/tokens';
import { useFilePicture } from '#/media/useFilePicture';
import type { StoredFile } from '#/offline/models';
import { fileAddress } from '#/platform/staticServer';
import { AppText } from '#/widgets/AppText';
import { DocCheckBoxView } from '#/widgets/documents/DocCheckBoxView';
import { fileIcon } from '#/widgets/documents/fileIcon';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  file: StoredFile;
  /** The picture in the file's package. */
  picturePath?: string;
  /**
   * Puts a dot on the picture and, unless there is a problem, a notice below the name.
   */
  hasUpdate?: boolean;
  /** Why the download of the package failed. */
  problem?: string;
  selected?: boolean;
  /** Folders have no box. Only ticking all entries includes them. */
  onSelect?: () => void;
  onPress: () => void;
  /** Shown at the right: the size, or the progress of the download. */
  children?: ReactNode;
}

/** Shows the picture on the device or, if there is none, the server's. */
function FilePicture({ file, picturePath }: Pick<Props, 'file' | 'picturePath'>) {
  const { fileId, versionIndex, workspaceId, name, folder } = file;
  // Stays empty until `fileAddress` has answered, and also if it fails. The icon is shown in both
  // cases.
  const [stored, setStored] = useState('');
  // A list instead of a flag, because the package's picture and the server's can fail one after
  // the other, and each failure must lead to the next step.
  const [broken, setBroken] = useState<readonly string[]>([]);
  const isBroken = (uri: string) => broken.includes(uri);
  // True as soon as there is a path, even before its address is known, so the server is not asked
  // for a picture that the device already has.
  const isStored = Boolean(picturePath) && !isBroken(stored);
  // Hooks must run on every render, so the call stays and gets an empty object when no picture is
  // wanted from the server. If the stored picture breaks, `isStored` turns false and the ids are
  // passed.
  const online = useFilePicture(isStored || folder ? {} : { containerId: workspaceId, fileId, versionIndex });
  useEffect(() => {
    if (picturePath) fileAddress(picturePath).then(setStored, (error) => logError('picture of a package', error));
  }, [picturePath]);
  const uri = isStored ? stored : online;
  // An address that failed is not tried again while this row is mounted. Rendering it again would
  // only repeat the error.
  if (!uri || isBroken(uri)) {
    return <Image source={folder ? loadIcon('file_folder') : fileIcon(name)} style={styles.picture} />;
  }
  // Suppose the stored picture fails: its address joins `broken` and `online` takes over. If that
  // fails too, `broken` holds both addresses and the icon remains.
  return <Image source={{ uri }} style={styles.picture} onError={() => setBroken([...broken, uri])} />;
}

/** A drawing, a model or a folder in the lists of files on the device or for download. */
export function FileRow({ file, picturePath, hasUpdate, problem, selected, onSelect, onPress, children }: Props) {
  const { name, buildingName, specialtyName } = file;
  // Missing parts are dropped before joining, so a building 'A' without a specialty gives 'A' and
  // not 'A · '.
  const words = [buildingName, specialtyName].filter(Boolean).join(' · ');
  // A problem outranks an available update, and either of them takes the place of the building and
  // specialty.
  const notice = problem || (hasUpdate ? t('有更新') : '');
  return (
    <View style={styles.row}>
      {onSelect ? (
        <DocCheckBoxView selected={selected} onSelect={onSelect} label={name} />
      ) : (
        <View style={styles.gap} />
      )}
      <Pressable role="button" style={({ pressed }) => [styles.main, pressed && styles.pressed]} onPress={onPress}>
        <View>
          <FilePicture file={file} picturePath={picturePath} />
          {hasUpdate && <View style={styles.dot} />}
        </View>
        <View style={styles.texts}>
          <AppText style={styles.name} numberOfLines={2} ellipsizeMode="middle">
            {name}
          </AppText>
          {!!notice && <AppText style={[styles.note, styles.notice]}>{notice}</AppText>}
          {!notice && !!words && (
            <AppText style={styles.note} numberOfLines={2}>
              {words}
            </AppText>
          )}
        </View>
      </Pressable>
      {children}
    </View>
  );
}

/**
 * `gap` keeps some space at the left of rows without a box. The dot is positioned absolutely, so
 * the picture does not move when an update appears.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: size.row + 8,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.target,
    backgroundColor: color.white,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  gap: { width: 8 },
  main: { flex: 1, minHeight: size.row, flexDirection: 'row', alignItems: 'center', gap: 12, outlineOffset: -2 },
  pressed: { opacity: 0.5 },
  picture: { width: 40, height: 40, borderRadius: 4 },
  dot: {
    position: 'absolute',
    top: -4,
    right: -4,
    width: 10,
    height: 10,
    borderRadius: 5,
    backgroundColor: color.badge,
  },
  texts: { flex: 1, gap: 2 },
  name: { color: color.text, fontSize: font.value },
  note: { color: color.textSecond, fontSize: font.note },
  notice: { color: color.errorText },
});
