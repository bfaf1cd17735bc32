/*
 * Draws the bar for picking photos: a preview button, the choice of originals and the button that
 * confirms. The parent owns the selection and the choice, and the bar only reports presses. The
 * one thing it works out itself is the total size of the originals, which `useTotalSize`
 * calculates again when the source, the selection or the choice changes.
 */
import { useEffect, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size } from '#/core/tokens';
import { stat } from '#/platform/storage/files';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { albumBar } from './albumBar';
import type { AlbumPhoto } from './photos';
import type { PhotoSource } from './source';
import { galleryTexts } from './texts';

interface Props<Photo extends AlbumPhoto> {
  source: PhotoSource<Photo>;
  chosen: readonly Photo[];
  /**
   * Only shown on the confirming button. The bar itself doesn't stop the user from selecting more,
   * so the limit has to be kept where photos are selected.
   */
  maxCount: number;
  useOrigin: boolean;
  /**
   * Carries no value: the caller has to change `useOrigin` itself, or the checkbox stays as it is.
   */
  onUseOrigin: () => void;
  onPreview: () => void;
  onOk: () => void;
}

/** The total size of the selected originals. Calculated only if the user wants originals. */
const useTotalSize = <Photo extends AlbumPhoto>(
  source: PhotoSource<Photo>,
  chosen: readonly Photo[],
  wanted: boolean,
) => {
  const [bytes, setBytes] = useState(0);
  useEffect(() => {
    let shown = true;
    // The file is looked up only if the photo's `length` is missing or 0, as finding its path and
    // reading its size takes extra calls. If originals aren't wanted, the list is empty and the
    // sum becomes 0.
    const sizes = wanted
      ? chosen.map(async (photo) => photo.length || (await stat(await source.path(photo))).size)
      : [];
    // The sum is set once all sizes are known: 1000 and 2500 give 3500. If one of them fails, the
    // error is logged and the earlier number stays.
    Promise.all(sizes).then(
      (all) => shown && setBytes(all.reduce((sum, one) => sum + one, 0)),
      (error) => logError('size of photos', error),
    );
    return () => {
      // A sum for an earlier selection may finish after that of a newer one and must not replace
      // it.
      shown = false;
    };
  }, [source, chosen, wanted]);
  return bytes;
};

/** The bar below an album from which photos are selected. */
export function PickingBar<Photo extends AlbumPhoto>(props: Props<Photo>) {
  const { source, chosen, maxCount, useOrigin, onUseOrigin, onPreview, onOk } = props;
  const { bottom } = useSafeAreaInsets();
  const bytes = useTotalSize(source, chosen, useOrigin);
  // With nothing selected, both the preview and the confirming button are disabled.
  const count = chosen.length;
  // Hides the imported `size` within this function; the styles below still use the imported one.
  // If the text is empty, the line under the checkbox is left out.
  const size = galleryTexts.GALLERY_TITLE_ORIGIN_SIZE(bytes);
  return (
    <View style={[styles.bar, { paddingBottom: bottom + 8 }]}>
      <Pressable role="button" disabled={!count} style={[styles.button, !count && styles.faint]} onPress={onPreview}>
        <AppText style={styles.text}>{t('预览')}</AppText>
      </Pressable>
      <Pressable
        role="checkbox"
        aria-checked={useOrigin}
        aria-label={t('原图')}
        style={styles.origin}
        onPress={onUseOrigin}
      >
        <Image source={loadIcon(useOrigin ? 'icon5_item_selected' : 'icon5_item_unselected')} style={styles.mark} />
        <View>
          <AppText style={styles.text}>{t('原图')}</AppText>
          {!!size && <AppText style={styles.note}>{size}</AppText>}
        </View>
      </Pressable>
      <Pressable
        role="button"
        disabled={!count}
        style={[styles.ok, { backgroundColor: count ? AppTheme.btnPrimaryColor : color.buttonDisabled }]}
        onPress={onOk}
      >
        <AppText style={styles.okText}>{galleryTexts.GALLERY_TITLE_SENT_BUTTON(count, maxCount)}</AppText>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: albumBar,
  button: { minWidth: 64, minHeight: size.target, justifyContent: 'center' },
  faint: { opacity: 0.5 },
  text: { fontSize: font.value, color: color.text },
  note: { fontSize: font.note, color: color.textSecond },
  origin: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: size.target, paddingHorizontal: 8 },
  mark: { width: 22, height: 22 },
  ok: {
    minWidth: 96,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderRadius: radius.card,
  },
  okText: { fontSize: font.value, fontWeight: 'bold', color: color.white },
});
