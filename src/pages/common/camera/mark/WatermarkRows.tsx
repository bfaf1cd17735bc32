/*
 * Draws the rows of a watermark as one block of fixed width. A row with a label sets label and
 * text side by side on a dark band; one without becomes a centred title on a blue band. The parent
 * can reach the block through `ref` and learn its size through `onLayout`.
 */
import type { Ref } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { color, font } from '#/core/tokens';
import type { WatermarkRow } from '#/services/photoWatermark';
import { AppText } from '#/widgets/AppText';

interface Props {
  ref?: Ref<View>;
  rows: readonly WatermarkRow[];
  onLayout?: (event: LayoutChangeEvent) => void;
}

/** The watermark itself, as it also comes onto the photo. */
export function WatermarkRows({ ref, rows, onLayout }: Props) {
  // `collapsable={false}` keeps this view in the native tree, since Android may otherwise flatten
  // it away and leave the ref without a native view.
  return (
    <View ref={ref} collapsable={false} style={styles.mark} onLayout={onLayout}>
      {rows.map(({ code, label, text }) => (
        <View key={code} style={label ? styles.row : styles.title}>
          {!!label && (
            <AppText style={[styles.text, styles.label]} maxFontSizeMultiplier={1}>
              {label}
            </AppText>
          )}
          <AppText style={[styles.text, styles.value]} maxFontSizeMultiplier={1}>
            {text}
          </AppText>
        </View>
      ))}
    </View>
  );
}

/**
 * Of the 210 points in a labelled row, padding takes 10 and the label 72, so a value wraps after
 * 128.
 */
const styles = StyleSheet.create({
  mark: { width: 210, userSelect: 'none' },
  title: { padding: 5, alignItems: 'center', backgroundColor: '#00baf377' },
  row: { flexDirection: 'row', paddingVertical: 3, paddingHorizontal: 5, backgroundColor: '#00000044' },
  // The shadow keeps the text readable over a bright sky.
  text: { color: color.white, fontSize: font.body, textShadow: '0 0 2px rgba(0, 0, 0, 0.9)' },
  label: { width: 72, flexShrink: 0 },
  value: { flexShrink: 1 },
});
