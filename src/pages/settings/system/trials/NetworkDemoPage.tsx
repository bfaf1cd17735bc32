import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { MaybeNavigator } from '#/core/session';
import { color, font, radius, space } from '#/core/tokens';
import { requestJSON, requestUrl } from '#/transport/request';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/overlay/Toast';
import { askForAddress } from './askForAddress';
import { TrialButtons } from './TrialButtons';

const DEVICE = 'http://192.168.1.1/nuc/getDeviceInfo';

/** A device in the site's own network also replies without internet access. It gets no login data. */
const askDevice = async (address: string): Promise<unknown> => {
  const text = await (await requestUrl('', { method: 'GET' }, address))?.text();
  try {
    return JSON.parse(text ?? '');
  } catch {
    return text;
  }
};

const askServer = async (path: string) => (await requestJSON(path, { forceFetch: true }))?.data;

/** Sends a request to any address, and shows the reply. */
export default function NetworkDemoPage({ navigation }: { navigation: MaybeNavigator }) {
  const [log, setLog] = useState(t('信息'));
  const send = async (ask: () => Promise<unknown>) => {
    Toast.loading('', 30);
    try {
      setLog(JSON.stringify((await ask()) ?? {}, null, 2));
      Toast.info('OK');
    } catch (error) {
      logError('网络测试', error);
      const message = error instanceof Error ? error.message : String(error);
      setLog(message);
      Toast.info(message, 5);
    }
  };
  const trials = [
    {
      title: '网络api访问测试',
      onClick: () =>
        askForAddress(
          'demoLastApiTestUrl',
          '/uaa/user',
          t('api访问测试地址'),
          (path) => void send(() => askServer(path)),
        ),
    },
    {
      title: 'IOT设备网络访问测试',
      onClick: () =>
        askForAddress(
          'demoLastTestUrl',
          DEVICE,
          t('IOT设备访问测试地址'),
          (address) => void send(() => askDevice(address)),
        ),
    },
  ];
  return (
    <TrialButtons navigation={navigation} title={t('网络测试')} trials={trials}>
      <AppText>{t('日志信息')}</AppText>
      <AppText role="status" style={styles.log}>
        {log}
      </AppText>
    </TrialButtons>
  );
}

const styles = StyleSheet.create({
  log: {
    minHeight: 320,
    padding: space.card,
    borderRadius: radius.card,
    backgroundColor: color.row,
    fontSize: font.body,
  },
});
