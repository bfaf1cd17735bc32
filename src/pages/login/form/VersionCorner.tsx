import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { BASE_CONFIG } from '#/core/env';
import { font } from '#/core/tokens';
import { platformName } from '#/platform/client';
import { useTestPageTaps } from '#/shell/useTestPageTaps';
import { AppText } from '#/widgets/AppText';

/** The version in a corner. Eight taps within four seconds open the trial page. */
export function VersionCorner({ style }: { style: StyleProp<ViewStyle> }) {
  const count = useTestPageTaps(8, 4000);
  const { APP_VERSION, BUILD_DATE } = BASE_CONFIG;
  return (
    <Pressable style={[styles.corner, style]} tabIndex={-1} onPress={count}>
      <AppText style={styles.text}>{` v${APP_VERSION} ${platformName === 'web' ? BUILD_DATE : ''}`}</AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  corner: { position: 'absolute', left: 0, paddingRight: 40, paddingBottom: 40 },
  text: { color: 'rgba(255, 255, 255, 0.8)', fontSize: font.tag },
});
