import { type ReactNode, useEffect, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { serveKeyboard } from './focus';
import { OverlayBoundary } from './OverlayBoundary';
import { OverlayLayer } from './OverlayLayer';
import { currentOverlays, dismissOverlay, watchOverlays } from './stack';

/**
 * Renders the overlays. The root mounts it once, after the pages. From bottom to top: dialogs and sheets in the order
 * in which they were opened, notices, and `children` (the watermark, the event banner and the global spinner).
 */
export function OverlayHost({ children }: { children?: ReactNode }) {
  const overlays = useSyncExternalStore(watchOverlays, currentOverlays, currentOverlays);
  const dialogs = overlays.filter((overlay) => !overlay.notice);
  const notices = overlays.filter((overlay) => overlay.notice);
  useEffect(serveKeyboard, []);
  return (
    <View style={[StyleSheet.absoluteFill, styles.host]}>
      {dialogs.map((overlay) => (
        <OverlayBoundary key={overlay.key} onFail={() => dismissOverlay(overlay.key)}>
          <OverlayLayer overlay={overlay} top={overlay === dialogs.at(-1)} />
        </OverlayBoundary>
      ))}
      {/* This region must exist before its text, so that screen readers announce the text. */}
      <View role="status" aria-live="polite" style={notices.length > 0 && [StyleSheet.absoluteFill, styles.host]}>
        {notices.map((overlay) => (
          <OverlayLayer key={overlay.key} overlay={overlay} top={false} />
        ))}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ host: { pointerEvents: 'box-none', zIndex: 9999999 } });
