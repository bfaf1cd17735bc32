/*
 * Tells the user that a page is not available, and checks the server once when it appears. The
 * result selects the text and the icon, and after a failure a press on the notice runs the check
 * again. Users who are logged in also get ways out: logging out, and switching the tenant if they
 * have several.
 */
import { useCallback, useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { BASE_CONFIG, BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { send } from '#/platform/http';
import { askToLogOut } from '#/shell/logout';
import { AppText } from '#/widgets/AppText';
import { NoDataView } from '#/widgets/NoDataView';

const answers = async (): Promise<boolean> => {
  try {
    // Only status 200 counts as reachable. Another status, a network error or the timeout gives
    // false, so the promise does not reject and `ask` needs no catch.
    return (await send({ url: `${BASE_URL}/`, method: 'GET', timeout: 5000 })).status === 200;
  } catch {
    return false;
  }
};

const TextButton = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Pressable role="button" style={styles.way} onPress={onPress}>
    <AppText style={{ color: AppTheme.labelTextActionColor }}>{text}</AppText>
  </Pressable>
);

/**
 * Shown if this build has no page with the requested name. It shows the name of the client, and whether its server
 * responds.
 */
export function MissingPage() {
  // Undefined while a check is running, then true or false.
  const [reachable, setReachable] = useState<boolean>();
  const ask = useCallback(() => {
    // Back to undefined, which also takes the press handler away until the new answer arrives.
    setReachable(undefined);
    answers().then(setReachable);
  }, []);
  // `ask` keeps its identity, so this runs on mount and not after each state change.
  useEffect(ask, [ask]);
  // Undefined is tested first, because it is falsy and would otherwise read as a failed
  // connection.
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
      {storage.isLogin() && (
        <View style={styles.ways}>
          {storage.hasSeveralTenants() && (
            <TextButton
              text={t('切换租户')}
              onPress={() => storage.pushNext(null, 'TenantSwitchPage', { changeTenant: true })}
            />
          )}
          <TextButton text={t('退出')} onPress={() => askToLogOut()} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8, backgroundColor: color.white },
  name: { fontSize: font.dialogButton, fontWeight: 'bold' },
  state: { flexGrow: 0 },
  ways: { flexDirection: 'row', gap: 12 },
  way: { minWidth: size.target, minHeight: size.target, alignItems: 'center', justifyContent: 'center' },
});
