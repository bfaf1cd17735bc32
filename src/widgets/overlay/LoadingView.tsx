import { isValidElement, type ReactNode } from 'react';
import { ActivityIndicator, Animated, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius } from '#/core/tokens';
import { AppText } from '../AppText';
import { useAppearAnimation } from '../useAppearAnimation';

interface Props {
  /** "toast" is placed lower, for a spinner above the page. "simple" is only a spinner, for a light background. */
  type?: 'normal' | 'toast' | 'simple';
  /** A text or view below the spinner. An empty text shows nothing. */
  content?: ReactNode;
}

/** A loading indicator that fills its container. It appears with a delay, so that fast replies cause no flicker. */
export function LoadingView({ type = 'normal', content = `${t('加载中')}...` }: Props) {
  const opacity = useAppearAnimation(700, 300);
  if (type === 'simple') {
    return (
      <Animated.View style={[styles.fill, { opacity }]}>
        <ActivityIndicator color={AppTheme.primaryColor} accessibilityLabel={t('加载中')} />
      </Animated.View>
    );
  }
  return (
    <Animated.View style={[styles.fill, type === 'toast' && styles.lower, { opacity }]}>
      <View style={styles.box}>
        <ActivityIndicator color={color.white} size="large" accessibilityLabel={t('加载中')} />
        {isValidElement(content) ? content : !!content && <AppText style={styles.text}>{content}</AppText>}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none' },
  lower: { paddingTop: 80 },
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 110,
    minHeight: 110,
    maxWidth: 260,
    padding: 12,
    borderRadius: radius.toast,
    backgroundColor: color.toast,
  },
  text: { marginTop: 12, color: color.white, fontSize: font.body, textAlign: 'center' },
});
