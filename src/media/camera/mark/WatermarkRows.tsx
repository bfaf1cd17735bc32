/*
 * Lays out the watermark as a column of rows with a fixed width and a height that follows from the
 * text. It keeps no state, so copies with the same rows look the same: VisionWaterMarkView shows
 * and measures one, and captures the other.
 */
import type { Ref } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { color, font } from '#/core/tokens';
import type { WatermarkRow } from '#/services/photoWatermark';
import { AppText } from '#/widgets/AppText';

interface Props {
  ref?: Ref<View>;
  /**
   * The code of a row is its React key and must be unique. A row without a label is drawn as a
   * title.
   */
  rows: readonly WatermarkRow[];
  onLayout?: (event: LayoutChangeEvent) => void;
}

/** The watermark as it appears on the photo. */
export function WatermarkRows({ ref, rows, onLayout }: Props) {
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
 * A labelled row leaves 210 - 10 - 72 = 128 for its value, and longer text wraps.
 */
const styles = StyleSheet.create({
  // The backgrounds of the rows alone are too light for white text in front of a bright sky.
  mark: { width: 210, backgroundColor: '#00000077', userSelect: 'none' },
  title: { padding: 5, alignItems: 'center', backgroundColor: '#00baf377' },
  row: { flexDirection: 'row', paddingVertical: 3, paddingHorizontal: 5, backgroundColor: '#00000044' },
  text: { color: color.white, fontSize: font.body, textShadowColor: color.black, textShadowRadius: 3 },
  label: { width: 72, flexShrink: 0 },
  value: { flexShrink: 1 },
});
