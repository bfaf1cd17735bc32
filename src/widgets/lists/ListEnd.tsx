/*
 * Draws the state of loading at the edge of a list: a spinner, a failure with a retry, or nothing.
 * The wording of the failure comes from `describeFailure`, so it matches that of `FailedView`.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { TouchTarget } from '../TouchTarget';
import { describeFailure } from './FailedView';

interface Props {
  isLoading?: boolean;
  error?: unknown;
  onRetry: () => void;
}

/** Shown below the rows while more are loading, or if that has failed. */
export function ListEnd({ isLoading, error, onRetry }: Props) {
  // Loading wins over an error, so a retry shows the spinner even if the old error is still passed
  // in.
  if (isLoading) {
    return (
      <View style={styles.row}>
        <ActivityIndicator size="small" color={AppTheme.primaryColor} accessibilityLabel={t('加载中')} />
      </View>
    );
  }
  // Neither loading nor failed: the row takes no space.
  if (!error) return null;
  return (
    <TouchTarget reach={0} role="button" style={styles.row} onPress={onRetry}>
      <AppText style={styles.failure}>{describeFailure(error).text}</AppText>
      <AppText style={{ color: AppTheme.primaryColor, fontSize: font.body }}>{t('重新加载')}</AppText>
    </TouchTarget>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: size.target,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    padding: 12,
  },
  failure: { color: color.errorText, fontSize: font.body },
});
