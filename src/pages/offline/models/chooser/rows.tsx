/*
 * Connects the general file row to the packages on the device and to the running downloads. Both
 * rows take the same props, so the list can switch between them per entry. What is stored comes
 * from `packages`, which is undefined until it has been read, while live progress comes from
 * `useTransfer`.
 */
import { StyleSheet, View } from 'react-native';
import type { Id } from '#/core/ids';
import { color, font, space } from '#/core/tokens';
import type { FileTree, OfflinePackageDownloader, Packages, StoredFile } from '#/offline/models';
import { isSupportOfflineZip } from '#/offline/models';
import { AppText } from '#/widgets/AppText';
import { CircleProgressBar } from '#/widgets/progress/CircleProgressBar';
import { FileRow } from './FileRow';
import { useTransfer } from './usePackages';

interface RowProps {
  file: StoredFile;
  versionId: Id;
  tree: FileTree;
  packages?: Packages;
  downloader: OfflinePackageDownloader;
  /**
   * A folder row uses neither this nor `onSelect`, so it has no box.
   */
  selected: boolean;
  onSelect: () => void;
  onPress: () => void;
}

/**
 * The size is already in megabytes and is just rounded: 12.5 becomes '12.50M'.
 */
const megabytes = (size: number) => `${size.toFixed(2)}M`;

const Size = ({ size }: { size: number }) => <AppText style={styles.size}>{megabytes(size)}</AppText>;

/** A folder, with the total size of its files on the device. */
export function FolderRow({ file, versionId, tree, packages, onPress }: RowProps) {
  // Includes files in nested folders, so an update deep inside also marks this folder.
  const files = tree.filesUnder(file.fileId);
  // Zero when nothing is stored or the packages have not been read, and then no size is shown.
  const size = packages?.sizeOf(files, versionId) ?? 0;
  return (
    <FileRow file={file} hasUpdate={packages?.hasUpdate(files, versionId)} onPress={onPress}>
      {size > 0 && <Size size={size} />}
    </FileRow>
  );
}

/** A file that is on the device or can be downloaded. */
export function PackageRow({ file, versionId, packages, downloader, selected, onSelect, onPress }: RowProps) {
  const { progress, problem } = useTransfer(file, versionId);
  // Until the packages have been read, a file counts as not downloaded.
  const { isDownloaded = false, isNeedUpdate = false } = packages?.updateOf(file, versionId) ?? {};
  // An outdated package does not count as present. Its ring is therefore not full but shows the
  // progress of the update, such as 40 of 100, or no total while nothing is running.
  const isThere = isDownloaded && !isNeedUpdate;
  // Without a suffix, the end of the name decides: 'plan.dwg' gives 'dwg'. The page applies the
  // same test to ticked files, so both must change together.
  const isOffered = isSupportOfflineZip(file.suffix ?? file.name.split('.').pop());
  return (
    <FileRow
      {...{ file, problem, selected, onSelect, onPress }}
      picturePath={packages?.pictureOf(file, versionId)}
      hasUpdate={isNeedUpdate}
    >
      {isThere && <Size size={packages?.sizeOf([file], versionId) ?? 0} />}
      {isOffered && (
        <View>
          <CircleProgressBar
            name={file.name}
            progress={isThere ? 100 : progress}
            totalNum={isThere || progress !== undefined ? 100 : undefined}
            startDownload={() => void downloader.downloadSingleItem(file, versionId)}
            stopDownload={() => void downloader.stopDownload([file], versionId)}
          />
        </View>
      )}
    </FileRow>
  );
}

const styles = StyleSheet.create({
  size: { color: color.textSecond, fontSize: font.note, marginHorizontal: space.target },
});
