/*
 * Draws a round add button that floats in the lower right corner of its parent and passes its own
 * view to the press handler.
 */
import { useRef } from 'react';
import { Image, Pressable, StyleSheet, type View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons';

/** The round button over a list that begins something new. It hands itself over, so that a menu can hang on it. */
export function CreateButton({ onPress }: { onPress: (button: View) => void }) {
  // The ref is empty until the button is mounted, so the press handler checks it first and callers
  // get a real view, not null.
  const button = useRef<View>(null);
  return (
    <Pressable
      ref={button}
      role="button"
      aria-label={t('新建')}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: pressed ? AppTheme.btnPressedColor : AppTheme.primaryColor },
      ]}
      onPress={() => button.current && onPress(button.current)}
    >
      <Image source={loadIcon('icon_data_type_add')} style={styles.icon} tintColor={color.white} />
    </Pressable>
  );
}

/**
 * Width, height and corner radius all follow from this: 64 gives a radius of 32, which makes the
 * square a circle.
 */
const SIZE = 64;

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: 20,
    bottom: 20,
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SIZE / 2,
    boxShadow: '0 4px 12px rgba(0, 0, 0, 0.25)',
  },
  icon: { width: 28, height: 28 },
});
