import { isValidElement, type ReactNode } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font, radius } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import { closeOverlay, isOverlayOpen, openNotice } from '.';

type ToastKind = 'info' | 'success' | 'fail' | 'loading';
type Place = 'center' | 'bottom';

const icons = { success: 'icon_success', fail: 'icon_fail' } as const;

const defaultSeconds = { info: 3, success: 3, fail: 3, loading: 30 } as const;

interface BoxProps {
  kind: ToastKind;
  content: ReactNode;
  mask: boolean;
  place: Place;
}

function ToastBox({ kind, content, mask, place }: BoxProps) {
  const icon = kind === 'success' || kind === 'fail' ? loadIcon(icons[kind]) : undefined;
  return (
    <View style={[styles.box, !mask && styles.passThrough, place === 'bottom' && styles.atFoot]}>
      {kind === 'loading' && <ActivityIndicator color={color.white} size="large" accessibilityLabel={t('加载中')} />}
      {icon && <Image source={icon} style={styles.icon} tintColor={color.white} />}
      {isValidElement(content) ? content : !!content && <AppText style={styles.text}>{content}</AppText>}
    </View>
  );
}

/** The message that is shown at each place. */
const shown: Record<Place, { key?: string; timer?: ReturnType<typeof setTimeout> }> = { center: {}, bottom: {} };

const hideAt = (place: Place): void => {
  const { key, timer } = shown[place];
  clearTimeout(timer);
  if (key !== undefined) closeOverlay(key);
};

const showKind =
  (kind: ToastKind, place: Place = 'center') =>
  (
    content?: ReactNode,
    seconds: number = defaultSeconds[kind],
    onClose?: () => void,
    mask = kind === 'loading',
  ): void => {
    if (storage.isEndingLateWork) return;
    hideAt(place);
    const key = openNotice(<ToastBox {...{ kind, content, mask, place }} />, {
      position: place,
      passThrough: !mask,
      backdropOpacity: 0,
      onClose: () => {
        shown[place] = {};
        onClose?.();
      },
    });
    shown[place] = { key };
    if (seconds > 0) shown[place].timer = setTimeout(() => isOverlayOpen(key) && hideAt(place), seconds * 1000);
  };

const info = showKind('info');

/**
 * A short message in the middle of the screen, which replaces the previous one. Arguments: the text or view, the
 * seconds until it closes (0: until `hide`), a callback after it has closed, and whether it blocks touches.
 */
export const Toast = {
  info,
  /**
   * Shown at the bottom, for messages that are no reply to the user's action, so that they cover nothing important. It
   * replaces no other toast, because a loading toast may block the page.
   */
  aside: showKind('info', 'bottom'),
  show: info,
  tip: info,
  success: showKind('success'),
  fail: showKind('fail'),
  loading: showKind('loading'),
  hide: () => hideAt('center'),
};

const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    gap: 10,
    minWidth: 96,
    maxWidth: 300,
    marginHorizontal: 32,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: radius.toast,
    backgroundColor: color.toast,
  },
  /** Touches reach the page below. */
  passThrough: { pointerEvents: 'none' },
  /** Above the tabs of the home page. */
  atFoot: { alignSelf: 'center', marginBottom: 104 },
  icon: { width: 32, height: 32 },
  text: { color: color.white, fontSize: font.body, textAlign: 'center' },
});
