import { useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';
import { useStoredFile } from './useStoredFile';

interface Props {
  url?: string;
  /** Looked up when there is no address, or when nothing can be seen at it any more. */
  objectId?: string;
}

/** A picture as large as its place allows. */
export function FullPicture({ url, objectId }: Props) {
  const [failed, setFailed] = useState<string>();
  const [loaded, setLoaded] = useState(false);
  const stored = useStoredFile(url && failed !== url ? undefined : objectId);
  const shown = url && failed !== url ? url : stored;
  if (failed && failed === shown) {
    return (
      <View style={styles.place}>
        <AppText style={styles.text}>{t('加载失败')}</AppText>
      </View>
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
          onError={() => setFailed(shown)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { width: '100%', height: '100%', alignItems: 'center', justifyContent: 'center' },
  text: { color: color.white, fontSize: font.value },
});
