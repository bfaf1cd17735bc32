/*
 * Shows a message where the camera picture would be, with a button that hands control back to the
 * parent through onRetry. It keeps no state.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { BarButton } from './BarButton';

interface Props {
  /**
   * Displayed as it is, so the caller has to translate it first, as CameraFrame does.
   */
  message: string;
  onRetry: () => void;
}

/** Shown instead of the picture when there is none. */
export function CameraProblem({ message, onRetry }: Props) {
  return (
    <View role="alert" style={styles.view}>
      <AppText style={styles.text}>{message}</AppText>
      <View style={styles.retry}>
        <BarButton label={t('重试')} onPress={onRetry} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  view: { alignItems: 'center', gap: 12, padding: 24 },
  retry: { paddingHorizontal: 24, borderWidth: 1, borderColor: color.white, borderRadius: 28 },
  text: { color: color.white, fontSize: font.value, textAlign: 'center' },
});
