/*
 * Shows an album as a scrolling list of rows, with a title above each day if `byDay` is set.
 * `albumRows` turns the records into entries that are either a day's title or a row of photos, and
 * `render` draws each as a `DayTitle` or as a row of `PhotoCell`s. The selection belongs to the
 * parent: presses go up through `onPress` and `onDay`, and the result comes back in `chosen`.
 * Reaching the end of the list loads more records.
 */
import { useCallback, useMemo } from 'react';
import { Image, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { FailedView } from '#/widgets/lists/FailedView';
import type { Records } from '#/widgets/lists/useRecords';
import { WindowList } from '#/widgets/lists/WindowList';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { PhotoCell } from './PhotoCell';
import { type AlbumPhoto, type AlbumRow, albumColumns, albumRows } from './photos';
import type { PhotoSource } from './source';

interface Props<Photo extends AlbumPhoto> {
  list: Records<Photo>;
  source: PhotoSource<Photo>;
  byDay: boolean;
  /** The selected photos. Undefined if photos can't be selected. */
  chosen?: readonly Photo[];
  onPress: (photo: Photo) => void;
  /** Selects or deselects all photos of a day. */
  onDay?: (photos: Photo[], wanted: boolean) => void;
}

interface DayProps {
  title: string;
  selected: boolean;
  /**
   * Without this function the title has no checkbox.
   */
  onSelect?: () => void;
}

const DayTitle = ({ title, selected, onSelect }: DayProps) => (
  <View style={styles.day}>
    <AppText role="heading" aria-level={2} style={styles.title}>
      {title}
    </AppText>
    {onSelect && (
      <Pressable
        role="checkbox"
        aria-checked={selected}
        aria-label={`${t('全选')} ${title}`}
        style={styles.all}
        onPress={onSelect}
      >
        <Image source={loadIcon(selected ? 'icon5_item_selected' : 'icon5_item_unselected')} style={styles.mark} />
      </Pressable>
    )}
  </View>
);

/** The photos of an album, newest first. */
export function PhotoList<Photo extends AlbumPhoto>(props: Props<Photo>) {
  const { list, source, byDay, chosen, onPress, onDay } = props;
  const { width } = useWindowDimensions();
  const columns = albumColumns(width);
  // The rows are built again only if the records, the number of columns or the grouping change,
  // not when a photo is selected.
  const rows = useMemo(() => albumRows(list.records, columns, byDay), [list.records, columns, byDay]);
  // The cells of a full row fill the window's width: 320 with 4 columns gives 80 for each.
  const side = width / columns;
  const render = useCallback(
    (entry: AlbumRow<Photo>) => {
      // Compares ids, so a photo still counts as selected when a reload has replaced its object.
      // Without `chosen` the result is undefined, which tells `PhotoCell` to draw no checkbox.
      const isChosen = (photo: Photo) => chosen?.some(({ id }) => id === photo.id);
      if (entry.title !== undefined) {
        const { title, photos } = entry;
        // A day counts as selected only if all its photos are. With 2 of 3 selected, a press
        // therefore selects the whole day, and the next press deselects it.
        const selected = photos.every(isChosen);
        return <DayTitle {...{ title, selected }} onSelect={onDay && (() => onDay(photos, !selected))} />;
      }
      return (
        <View style={styles.row}>
          {entry.row.map((photo) => (
            <PhotoCell key={photo.id} {...{ photo, source, side, onPress }} selected={isChosen(photo)} />
          ))}
        </View>
      );
    },
    [chosen, onDay, onPress, side, source],
  );
  // An error or a running load takes the whole space only while there are no records. Once there
  // are some, they stay visible.
  if (!list.records.length) {
    if (list.error) return <FailedView error={list.error} onRetry={list.retry} />;
    return list.loading === undefined ? <NoDataView text={t('暂无数据')} /> : <LoadingView />;
  }
  return (
    <WindowList entries={rows} render={render} onEndReached={list.loadMore} initialCount={12} style={styles.list} />
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  row: { flexDirection: 'row' },
  day: { flexDirection: 'row', alignItems: 'center', minHeight: size.target, paddingLeft: 12 },
  title: { flex: 1, fontSize: font.value, color: color.text },
  all: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  mark: { width: 22, height: 22 },
});
