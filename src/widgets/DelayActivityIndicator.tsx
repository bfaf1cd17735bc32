import { ActivityIndicator, Animated } from 'react-native';
import { t } from '#/core/i18n';
import { useAppearAnimation } from './useAppearAnimation';

/** A faint spinner that appears late, since most waits are over before. */
export function DelayActivityIndicator() {
  const appear = useAppearAnimation(1000);
  const opacity = appear.interpolate({ inputRange: [0, 0.5, 1], outputRange: [0, 0, 0.5] });
  return (
    <Animated.View style={{ opacity }}>
      <ActivityIndicator color="rgba(0, 0, 0, 0.25)" accessibilityLabel={t('加载中')} />
    </Animated.View>
  );
}
