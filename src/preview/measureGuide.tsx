/*
 * Shows a full-window picture guide before a measurement and tells the viewer's page to begin once
 * the guide is closed. Storage remembers the kinds already explained, while `shown` holds the open
 * overlay so that a second guide is not stacked on it. Kind 2 gets only a toast and never starts a
 * measurement here.
 */
import { Image, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { closeOverlay, openOverlay } from '#/widgets/overlay';
import { Toast } from '#/widgets/overlay/Toast';
import { callPage, type PageHandle } from './pageCalls';

const HEADER = 44;

/** Sizes of the guide's two pictures, so that both fit into the window below the header. */
const guideSizes = (width: number, height: number) => {
  const shorter = Math.min(width, height);
  // Converts the picture's 954 units of width to the window. Below 376 the margin of 56 is the
  // tighter limit, above it the 40/47 share: a shorter side of 390 gives about 332 / 954 = 0.348.
  let scale = Math.min(shorter - 56, (shorter * 40) / 47) / 954;
  const isWide = width > height;
  const available = height - HEADER - 20;
  // 654 is the picture's 540 plus the button's 114, and 20 is the gap between them. In a wide
  // window 140 high, 77.6 exceeds the available 76, so the scale drops from 0.088 to 56 / 684 =
  // 0.082.
  if (isWide && 654 * scale + 20 > available) scale = (available - 20) / 684;
  const top = isWide
    ? (2 * (height - (654 * scale + 20) - HEADER)) / 3
    : (260 * (height - HEADER - 540 * scale)) / 435 + HEADER;
  return {
    top,
    guide: { width: 954 * scale, height: 540 * scale },
    confirm: { minWidth: 288 * scale, minHeight: 114 * scale },
  };
};

/** Adjusts to the window when the device is turned. */
function MeasureGuideView({ onClose }: { onClose: () => void }) {
  const { width, height } = useWindowDimensions();
  const { top, guide, confirm } = guideSizes(width, height);
  return (
    <View style={[styles.page, { width, height, paddingTop: top }]}>
      <Image
        source={loadIcon('icon_measure_guide_holder')}
        style={guide}
        resizeMode="contain"
        accessibilityLabel={t('在模型上单击两点，测量它们的距离')}
      />
      <Pressable role="button" style={[styles.confirm, confirm]} onPress={onClose}>
        <AppText style={styles.text}>{t('我知道了')}</AppText>
      </Pressable>
    </View>
  );
}

let shown: string | undefined;

/** Explains how to measure on a model, once for each kind of measurement, and then starts it. */
export const showMeasureGuide = (page: PageHandle | null, kind: number): void => {
  const begin = () => callPage(page, 'showMeasureSVG', true);
  // Of the kinds already explained, only kind 1 starts from here; the others just return.
  if (storage.isTipMeasureGuide(kind)) {
    if (kind === 1) begin();
    return;
  }
  // Another guide is still open. Show this one the next time.
  if (kind !== 2 && shown) return;
  // Saved only after the check for an open guide, so a kind that was held back does not count as
  // explained.
  storage.saveTipMeasureGuide(kind);
  if (kind === 2) {
    Toast.info(t('单击已绘制的测量点可继续编辑'), 3);
    return;
  }
  const onClose = () => {
    shown = undefined;
    begin();
  };
  // The button reads `shown` when pressed, since the id exists only after this call returns.
  // Measuring begins in `onClose`, not in the button's handler.
  shown = openOverlay(<MeasureGuideView onClose={() => shown && closeOverlay(shown)} />, {
    position: 'fill',
    label: t('测量说明'),
    onClose,
  });
};

const styles = StyleSheet.create({
  page: { alignItems: 'center', gap: 20 },
  confirm: {
    paddingHorizontal: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: size.target / 2,
    borderColor: color.white,
  },
  text: { color: color.white, fontSize: font.body },
});
