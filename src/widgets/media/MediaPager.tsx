/*
 * Connects a zoomable gallery that moves by itself with an `index` that the parent controls.
 * Swipes go up through `onIndexChange`, and an index set from outside goes down through
 * `setIndex`.
 */
import { useEffect, useMemo, useRef } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { Gallery, type GalleryRefType } from 'react-native-zoom-toolkit';
import type { PagerProps } from './pagerProps';

/** Pages side by side, which the user can swipe and zoom. */
export function MediaPager({ count, index, renderPage, keyOf, onIndexChange, onTap, onLongPress }: PagerProps) {
  const gallery = useRef<GalleryRefType>(null);
  // The page that the gallery is already on. After a swipe from 2 to 3 it is 3 before the new
  // `index` arrives, so the effect does not move the gallery again.
  const shown = useRef(index);
  const { width, height } = useWindowDimensions();
  // The items are just page numbers. The array stays the same until `count` changes.
  const data = useMemo(() => Array.from({ length: count }, (_, page) => page), [count]);
  useEffect(() => {
    if (shown.current !== index) gallery.current?.setIndex(index);
    shown.current = index;
  }, [index]);
  return (
    <Gallery
      ref={gallery}
      data={data}
      initialIndex={index}
      keyExtractor={keyOf}
      // The gallery shows only views with an explicit size.
      renderItem={(page) => <View style={{ width, height }}>{renderPage(page, page === index)}</View>}
      onIndexChange={(page) => {
        shown.current = page;
        onIndexChange(page);
      }}
      onTap={(_event, page) => onTap?.(page)}
      onLongPress={(_event, page) => onLongPress?.(page)}
    />
  );
}
