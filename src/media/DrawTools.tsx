import { Image, Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { color, size } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons/icons';
import type { EditMode } from '#/widgets/media/PhotoEditor';

const tools = [
  ['pencil', '画笔', 'icon_inspection_form_edit'],
  ['text', '文字', 'icon_preview_menu_markup'],
] as const;

/** Buttons to draw and write on the photo that is shown full screen. */
export function DrawTools({ onEdit }: { onEdit: (mode: EditMode) => void }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.tools, { bottom: bottom + 16 }]}>
      {tools.map(([mode, label, icon]) => (
        <Pressable key={mode} role="button" aria-label={t(label)} style={styles.tool} onPress={() => onEdit(mode)}>
          <Image source={loadIcon(icon)} style={styles.icon} tintColor={color.white} />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // On the right, because the watermark is in the lower left corner of a photo.
  tools: { position: 'absolute', right: 20, flexDirection: 'row', gap: 16 },
  tool: {
    width: 48,
    height: 48,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: color.white,
    backgroundColor: color.dialogLayer,
    alignItems: 'center',
    justifyContent: 'center',
  },
  icon: { width: size.icon, height: size.icon },
});
