import type { Ref } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { getDay } from '#/core/date';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

interface Props {
  ref?: Ref<View>;
  /** Scale relative to the size on the screen. */
  zoom: number;
  onLayout?: (event: LayoutChangeEvent) => void;
}

/** The project and the date, as they appear on the photo. */
export function StampLines({ ref, zoom, onLayout }: Props) {
  const line = {
    fontSize: 18 * zoom,
    lineHeight: 25 * zoom,
    // Keeps the text readable in front of a bright sky.
    textShadowColor: color.black,
    textShadowRadius: 4 * zoom,
  };
  const project = storage.loadProjectSimpleName() || storage.loadCurrentProjectName();
  return (
    <View ref={ref} collapsable={false} style={{ padding: 4 * zoom }} onLayout={onLayout}>
      {[project, getDay()].filter(Boolean).map((text) => (
        <AppText key={text} style={[styles.line, line]} maxFontSizeMultiplier={1} numberOfLines={1}>
          {text}
        </AppText>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { color: color.white, textAlign: 'right' },
});
