import { useEffect, useRef, useState } from 'react';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { offerInterruptedForm } from '#/records/form/offerInterruptedForm';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { prepareProject } from '#/rights/prepareProject';
import { eventsAppUseProject, eventsAppUseProjectAll } from '#/services/events';
import { reloadHome } from '#/shell/reloadHome';
import { checkVersion } from '#/shell/update';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecord } from '#/widgets/lists/useRecord';
import { WebFrame, type WebNavigation } from './WebFrame';

/** The address of the edition's module on the device. With `isFresh`, its package is downloaded again. */
const loadModule = async (isFresh: boolean): Promise<{ uri: string }> => {
  const { moduleCode = '' } = EditionConfig.homeData?.() ?? {};
  const module = AuthorityUtil.getModuleInfoByCode(moduleCode) ?? (await AuthorityUtil.getAppModulesInfo(moduleCode));
  const { OfflineManager2 } = await import('#/offline/fileTasks');
  await OfflineManager2.initManager();
  const found = await OfflineManager2.loadOfflineUrl(module, isFresh);
  if (!found?.url) throw new Error(t('未能获取到有效的url地址'));
  return { uri: found.url };
};

/** The action that a message or a scanned code requests from the home module. */
const consumeAction = (): { params?: object } => {
  const action = Object(storage.actionData);
  storage.actionData = undefined;
  return action;
};

/** The home page of editions that consist of one web module. The module is stored on the device. */
export default function H5ProjectHomePage({ navigation }: { navigation: WebNavigation }) {
  const [refreshes, setRefreshes] = useState(0);
  /** The user works in this module, so only the user can load it again, not a network that returns. */
  const found = useRef<{ uri: string }>(undefined);
  const load = async () => {
    found.current ??= await loadModule(refreshes > 0);
    return found.current;
  };
  const { record: source, error, isLoading } = useRecord({ load, query: refreshes });
  const [action] = useState(consumeAction);

  useEffect(() => {
    storage.homeNavigation = navigation;
    eventsAppUseProjectAll();
    eventsAppUseProject({ projectId: storage.loadProject() });
    void prepareProject();
    reloadHome(storage.loadProject(), () => undefined);
    offerInterruptedForm(navigation).catch((error: unknown) => logError('the unfinished form', error));
    void checkVersion('auto');
  }, [navigation]);

  const refresh = () => {
    found.current = undefined;
    setRefreshes(refreshes + 1);
  };
  const menu = {
    rows: [
      { key: 'settings', title: t('设置') },
      { key: 'refresh', title: t('刷新') },
    ],
    onSelect: (key: string) => {
      if (key === 'settings') storage.pushNext(navigation, 'RTCSettingPage');
      else ActionModal.alertConfirm(t('是否刷新么？'), null, undefined, { text: t('确认'), onPress: refresh });
    },
  };
  const { params } = EditionConfig.homeData?.() ?? {};
  return (
    <WebFrame
      key={`${refreshes} ${source?.uri}`}
      navigation={navigation}
      source={source}
      title={t('工作任务')}
      navInfo={{ ...params }}
      pageParams={action}
      initParams={action.params}
      menu={menu}
      problem={!source && !isLoading && <FailedView error={error} reason={Object(error).message} onRetry={refresh} />}
    />
  );
}
