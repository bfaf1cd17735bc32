import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons';
import { closeOverlay, openOverlay, updateOverlay } from '#/widgets/overlay';

interface Props {
  /** What is chosen. */
  label: string;
  /** What there is to choose from, drawn when the panel opens. */
  renderPanel: (close: () => void) => ReactNode;
}

/** A filter above charts; a press opens its choices below it. */
export function DropDown({ label, renderPanel }: Props) {
  const cell = useRef<View>(null);
  const [panel, setPanel] = useState<{ key: string; top: number }>();
  const draw = (top: number, close: () => void) => (
    <View style={[styles.panel, { marginTop: top }]}>
      <ScrollView contentContainerStyle={inColumn.form}>{renderPanel(close)}</ScrollView>
    </View>
  );
  // Choices may come late, and change with each other.
  useEffect(() => {
    if (panel)
      updateOverlay(
        panel.key,
        draw(panel.top, () => closeOverlay(panel.key)),
      );
  });

  const open = () =>
    cell.current?.measureInWindow((_x, y, _width, height) => {
      const top = y + height;
      const key = openOverlay(
        draw(top, () => closeOverlay(key)),
        { position: 'top', label, closeOnResize: true, onClose: () => setPanel(undefined) },
      );
      setPanel({ key, top });
    });
  const tint = panel ? AppTheme.primaryColor : color.textSecond;
  return (
    <Pressable
      ref={cell}
      role="button"
      aria-expanded={!!panel}
      style={({ pressed }) => [styles.cell, pressed && styles.pressed]}
      onPress={open}
    >
      <AppText numberOfLines={1} style={[styles.label, { color: tint }]}>
        {label}
      </AppText>
      <Image
        source={loadIcon('icon_gray_trangle_down')}
        style={[styles.triangle, panel && styles.up]}
        tintColor={tint}
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  cell: {
    flex: 1,
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 8,
  },
  pressed: { opacity: 0.6 },
  label: { flexShrink: 1, fontSize: font.body },
  triangle: { width: 11, height: 11 },
  up: { transform: [{ rotate: '180deg' }] },
  panel: { flexShrink: 1, backgroundColor: color.white },
});
