import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BASE_CONFIG, BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { send } from '#/platform/http';
import { AppText } from '#/widgets/AppText';
import { NoDataView } from '#/widgets/NoDataView';

const answers = async (): Promise<boolean> => {
  try {
    return (await send({ url: `${BASE_URL}/`, method: 'GET', timeout: 5000 })).status === 200;
  } catch {
    return false;
  }
};

/** Stands where this build has no page of the wanted name: it says what runs here and whether its server answers. */
export function MissingPage() {
  const [reachable, setReachable] = useState<boolean>();
  const ask = useCallback(() => {
    setReachable(undefined);
    answers().then(setReachable);
  }, []);
  useEffect(ask, [ask]);
  const state = reachable === undefined ? t('正在连接服务器') : reachable ? t('服务器已连接') : t('无法连接服务器');
  return (
    <View style={styles.page}>
      <AppText style={styles.name}>{BASE_CONFIG.APP_NAME}</AppText>
      <AppText>{`v${BASE_CONFIG.APP_VERSION}`}</AppText>
      <NoDataView
        style={styles.state}
        type={reachable === false ? NoDataView.TYPE_NETWORK_ERROR : NoDataView.TYPE_NO_DATA}
        text={`${state}\n${BASE_URL}`}
        onPress={reachable === false ? ask : undefined}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8, backgroundColor: color.white },
  name: { fontSize: font.dialogButton, fontWeight: 'bold' },
  state: { flexGrow: 0 },
});
