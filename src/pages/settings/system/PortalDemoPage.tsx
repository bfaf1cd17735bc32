import { ScrollView, StyleSheet, View } from 'react-native';
import { BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { font, inColumn, space } from '#/core/tokens';
import { fillAddress } from '#/rights/fillAddress';
import { LocalDataCache } from '#/services/localDataCache';
import { ActionInputModal } from '#/widgets/ActionInputModal';
import { AppText } from '#/widgets/AppText';
import { StatusActionButton } from '#/widgets/Buttons';
import { Page } from '#/widgets/Page';
import { Toast } from '#/widgets/Toast';
import { askToClear } from '../rows/askToClear';
import { clearLocalData } from '../rows/localData';
import { checkVersion } from './checkVersion';

interface AddressTest {
  /** Under which the tenant remembers the address typed last. */
  key: string;
  path: string;
  title: string;
  name: string;
}

/** Opens any web page as a module of the client. */
const tryAddress = (navigation: MaybeNavigator, { key, path, title, name }: AddressTest): void => {
  const open = (address: string) => {
    LocalDataCache.setData(key, address);
    storage.pushNext(navigation, 'ThirdPage', {
      source: { uri: fillAddress(address) },
      navInfo: { titleBar: { title } },
      params: { name },
      needCachePath: false,
    });
  };
  const last = LocalDataCache.getData(key, `${BASE_URL}${path}`);
  ActionInputModal.showConfirm(t('url地址'), null, {}, { onPress: (_event, text) => open(text.trim()) }, last);
};

const fail = (text: string) => (error: unknown) => {
  logError(text, error);
  Toast.info(t(text));
};

const clear = () => clearLocalData().then(() => Toast.info(t('清理完成')), fail('清理失败'));

const page = { key: 'demoH5Test', path: '/app-m/index.html', title: 'H5页面', name: 'demo测试' };
const wifiTitle = 'wifi组件测实页面';
const wifi = { key: 'demoLastWifiUrl', path: '/app-m/wifi.html', title: wifiTitle, name: wifiTitle };

/** What helps support and developers on a device. No menu leads here, only taps on hidden places. */
export default function PortalDemoPage({ navigation }: { navigation: MaybeNavigator }) {
  const open = (name: string) => () => storage.pushNext(navigation, name);
  const isEntered = storage.isLogin() && storage.hasChoose();
  const entries = [
    { title: '设备信息', onClick: open('DeviceInfoPage') },
    { title: '检查更新', onClick: () => void checkVersion().catch(fail('检查更新失败')) },
    { title: page.title, onClick: () => tryAddress(navigation, page), enabled: isEntered },
    { title: wifi.title, onClick: () => tryAddress(navigation, wifi), enabled: isEntered },
    { title: '租户配置', onClick: open('TenantConfigPage'), enabled: isEntered },
    {
      title: '清理缓存',
      onClick: () => void askToClear(t('是否确定删除？'), t('删除'), () => void clear(), t('删除后将无法恢复')),
      enabled: isEntered,
    },
  ];
  return (
    <Page navigation={navigation} title={t('系统设置')}>
      <ScrollView contentContainerStyle={styles.content}>
        <AppText style={styles.title}>{t('测试功能入口')}</AppText>
        <View style={styles.entries}>
          {entries
            .filter(({ enabled = true }) => enabled)
            .map(({ title, onClick }) => (
              <StatusActionButton key={title} text={t(title)} style={styles.entry} onClick={onClick} />
            ))}
        </View>
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  content: { ...inColumn.form, padding: space.card, gap: space.row },
  title: { fontSize: font.value, textAlign: 'center' },
  entries: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.row },
  entry: { height: 40, minWidth: 160 },
});
