import { type CSSProperties, type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, size } from '#/core/tokens';
import { loadIcon } from '../icons/icons';
import type { PagerProps } from './pagerProps';
import { useZoom } from './useZoom';

interface PageProps {
  shown: boolean;
  onTap?: () => void;
  onLongPress?: () => void;
  children: ReactNode;
}

function Page({ shown, children, ...handlers }: PageProps) {
  const zoom = useZoom(handlers, shown);
  return (
    <div style={page} aria-hidden={!shown} inert={!shown}>
      <div {...zoom} style={content}>
        {children}
      </div>
    </div>
  );
}

const Turn = ({ label, onPress, next }: { label: string; onPress: () => void; next?: boolean }) => (
  <Pressable role="button" aria-label={label} style={[styles.turn, next && styles.next]} onPress={onPress}>
    <Image source={loadIcon('icon_back_white')} style={styles.arrow} />
  </Pressable>
);

const pageAt = ({ scrollLeft, clientWidth }: HTMLDivElement) => Math.round(scrollLeft / (clientWidth || 1));

/**
 * Pages side by side, which the user can swipe and zoom. With a mouse, buttons, arrow keys and the wheel do the same.
 */
export function MediaPager({ count, index, renderPage, keyOf, onIndexChange, goBack, onTap, onLongPress }: PagerProps) {
  const strip = useRef<HTMLDivElement>(null);
  const latest = useRef(index);
  useLayoutEffect(() => {
    latest.current = index;
    const view = strip.current;
    if (view && pageAt(view) !== index) view.scrollTo({ left: index * view.clientWidth });
  }, [index]);
  useEffect(() => {
    const view = strip.current;
    if (!view) return;
    let width = view.clientWidth;
    // After a resize, scroll back to the current page, so that two halves do not stay visible.
    const watch = new ResizeObserver(() => {
      if (view.clientWidth === width) return;
      width = view.clientWidth;
      view.scrollTo({ left: latest.current * width });
    });
    watch.observe(view);
    return () => watch.disconnect();
  }, []);

  /** Key presses may be faster than rendering, so each one starts from the latest index. */
  const step = (by: number) => {
    const to = latest.current + by;
    if (to < 0 || to >= count) return;
    latest.current = to;
    onIndexChange(to);
  };
  // With `useEffect`, a busy browser would miss a key that is pressed as soon as the pictures are visible.
  useLayoutEffect(() => {
    const onKey = ({ key }: KeyboardEvent) => {
      if (key === 'ArrowLeft') step(-1);
      if (key === 'ArrowRight') step(1);
      if (key === 'Escape') goBack();
    };
    window.addEventListener('keydown', onKey);
    return () => window.removeEventListener('keydown', onKey);
  });

  return (
    <View style={styles.pager}>
      <div
        ref={strip}
        style={row}
        onScroll={({ currentTarget }) => {
          const reached = pageAt(currentTarget);
          if (reached !== index && reached < count) onIndexChange(reached);
        }}
      >
        {Array.from({ length: count }, (_, number) => (
          <Page
            key={keyOf(number)}
            shown={number === index}
            onTap={onTap && (() => onTap(number))}
            onLongPress={onLongPress && (() => onLongPress(number))}
          >
            {Math.abs(number - index) <= 1 && renderPage(number, number === index)}
          </Page>
        ))}
      </div>
      {index > 0 && <Turn label={t('上一张')} onPress={() => step(-1)} />}
      {index < count - 1 && <Turn next label={t('下一张')} onPress={() => step(1)} />}
    </View>
  );
}

const row: CSSProperties = {
  display: 'flex',
  width: '100%',
  height: '100%',
  overflowX: 'auto',
  overflowY: 'hidden',
  scrollSnapType: 'x mandatory',
  scrollbarWidth: 'none',
};
const page: CSSProperties = {
  flex: '0 0 100%',
  height: '100%',
  overflow: 'hidden',
  scrollSnapAlign: 'start',
  scrollSnapStop: 'always',
};
// React Native views inside fill the page as they do on phones.
const content: CSSProperties = {
  display: 'flex',
  flexDirection: 'column',
  width: '100%',
  height: '100%',
  touchAction: 'pan-x',
  userSelect: 'none',
};

const styles = StyleSheet.create({
  pager: { flex: 1 },
  turn: {
    position: 'absolute',
    left: 8,
    top: '50%',
    width: size.target,
    height: size.target,
    marginTop: -size.target / 2,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: size.target / 2,
    backgroundColor: color.spinnerLayer,
  },
  next: { left: 'auto', right: 8, transform: [{ rotate: '180deg' }] },
  arrow: { width: size.icon, height: size.icon },
});
