import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { type PageTest, tryPage } from './askForAddress';
import { TrialButtons } from './TrialButtons';

const name = 'demo测试';
const business = '/#/phoneSinglePage?tenantId={tenantId}&type=PARK&id={projectId}';
const offlineBusiness = '离线H5业务测试';

const tests: Record<string, PageTest> = {
  'H5 App 测试': { key: 'demoH5url', path: '/cameraDemo.html', title: 'H5版本APP', name },
  离线api: { key: 'demoOfflineUrl', path: '/app-m/offlineDemo.html', title: 'H5版本APP offline api', name },
  'jsApi demo': { key: 'demoApiUrl', path: '/app-m/apiDemo.html', title: 'H5版本APP js api', name },
  'wifi 测试': { key: 'demoWifiurl', path: '/wifi.html', title: 'wifi调试模块', name: 'wifi调试模块' },
  'H5 App 测试 - 公司': { key: 'demoH5urlCompany', path: '/offlineDemo.html', title: 'H5版本APP', name },
  'H5 App 测试 - 家': { key: 'demoH5urlHome', path: '/cameraDemo.html', title: 'H5版本APP', name },
  [offlineBusiness]: {
    key: 'demoOfflineH5url',
    path: `${business}&templeteCode=ComprehensiveEvaluationCheck`,
    title: offlineBusiness,
    name: offlineBusiness,
  },
};

/** Test page that opens web pages from any address as modules of the client. */
export default function H5DemoPage({ navigation }: { navigation: MaybeNavigator }) {
  const trials = Object.entries(tests).map(([title, test]) => ({ title, onClick: () => tryPage(navigation, test) }));
  return <TrialButtons navigation={navigation} title={t('H5测试')} trials={trials} />;
}
