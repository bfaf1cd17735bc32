import { useState } from 'react';
import { ActivityIndicator, Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { useReconnects } from '../../platform/useReconnects';
import { AppText } from '../AppText';
import { useStoredLookUp } from './useStoredFile';

interface Props {
  url?: string;
  /** Used to find the address if there is none, or if it no longer works. */
  objectId?: string;
}

let lastRetry = Number.NEGATIVE_INFINITY;
/** True shortly after a tap on the retry button. The pager reports the same tap as one on the picture, with a delay. */
export const hasJustRetried = (): boolean => performance.now() - lastRetry < 600;

function Picture({ url, objectId, onRetry }: Props & { onRetry: () => void }) {
  const [broken, setBroken] = useState<string>();
  const [loaded, setLoaded] = useState(false);
  const reconnects = useReconnects();
  const tried = (address?: string) => `${reconnects} ${address}`;
  const isGiven = Boolean(url) && broken !== tried(url);
  const stored = useStoredLookUp(isGiven ? undefined : objectId, 'picture');
  const shown = isGiven ? url : stored.url;
  if (shown ? broken === tried(shown) : stored.hasFailed || (broken && !objectId)) {
    return (
      <Pressable role="button" style={styles.place} onPress={onRetry}>
        <AppText style={styles.text}>{t('加载失败')}</AppText>
        <AppText style={[styles.text, styles.retry]}>{t('重新加载')}</AppText>
      </Pressable>
    );
  }
  return (
    <View style={styles.place}>
      {!loaded && <ActivityIndicator color={color.white} size="large" accessibilityLabel={t('加载中')} />}
      {!!shown && (
        <Image
          source={{ uri: shown }}
          style={StyleSheet.absoluteFill}
          resizeMode="contain"
          onLoad={() => setLoaded(true)}
          onError={() => setBroken(tried(shown))}
        />
      )}
    </View>
  );
}

/** A picture in the largest size that fits. If it could not be loaded, it is retried when the network is back. */
export function FullPicture(props: Props) {
  const [attempt, setAttempt] = useState(0);
  const retry = () => {
    lastRetry = performance.now();
    setAttempt(attempt + 1);
  };
  return <Picture key={attempt} {...props} onRetry={retry} />;
}

const styles = StyleSheet.create({
  place: { width: '100%', height: '100%', alignItems: 'center', justifyContent: 'center' },
  text: { color: color.white, fontSize: font.value },
  retry: {
    minHeight: size.target,
    lineHeight: size.target,
    marginTop: 16,
    paddingHorizontal: 24,
    borderWidth: 1,
    borderColor: color.white,
    borderRadius: size.target / 2,
  },
});
