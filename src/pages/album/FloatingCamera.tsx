/*
 * Shows a round camera button that floats above a page and can be dragged. `ViewPositionProvider`
 * surrounds the draggable view and gets the key for its place, while a press calls `takePhotos`
 * without arguments. A different `dataKey` would no longer find the place stored so far.
 */
import { Image, Pressable, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { ViewPositionProvider } from '#/core/viewPosition';
import { DraggableView } from '#/widgets/DraggableView';
import { loadIcon } from '#/widgets/icons/icons';
import { takePhotos } from './takePhotos';

/** A button that takes photos for the client's own album. The user can move it along the edge; its place is stored. */
export const FloatingCamera = () => (
  <ViewPositionProvider dataKey="appGalleryFloatCreate">
    <DraggableView viewStyle={styles.strip} draggableViewStyle={styles.place}>
      <Pressable
        role="button"
        aria-label={t('APP相册拍照')}
        style={({ pressed }) => [styles.button, { backgroundColor: AppTheme.primaryColor }, pressed && styles.faint]}
        onPress={() => takePhotos()}
      >
        <Image source={loadIcon('icon_rtc_screen_shot')} style={styles.icon} />
      </Pressable>
    </DraggableView>
  </ViewPositionProvider>
);

/**
 * Shared by the strip and the button, so that the button fills the strip's width. Half of it, 28,
 * is the corner radius that makes the button a circle.
 */
const SIDE = 56;

const styles = StyleSheet.create({
  strip: { right: 8, top: 80, bottom: 10, width: SIDE },
  place: { right: 0, bottom: 0 },
  button: {
    width: SIDE,
    height: SIDE,
    borderRadius: SIDE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.3)',
  },
  faint: { opacity: 0.5 },
  icon: { width: 28, height: 28 },
});
