import { EditionConfig } from '#/core/edition';
import { BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { fetchRelease } from '#/platform/device/appPackage';
import { exitApp, openUrl } from '#/platform/shell';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { closeOverlay, isOverlayOpen, openOverlay } from '#/widgets/overlay';
import { Toast } from '#/widgets/overlay/Toast';
import { AppUpdateDialog } from './AppUpdateDialog';
import type { UpdateOption, VersionRecord } from './updateRule';

/** The description of a release, and the data by which the user can skip it. */
interface Release {
  version: string;
  code: number;
  title: string;
  notes: string;
}

const describe = ({ nextVersion, version, versionCode2, versionCode, versionInfo }: VersionRecord): Release => {
  const name = nextVersion || version || '';
  const code = Math.max(versionCode2 ?? 0, versionCode ?? 0);
  const notes = (versionInfo || t('优化用户体验')).replaceAll('；', '\n');
  return { version: name, code, title: `${t('发现新版本')}${name}(${code})`, notes };
};

const tenantSettings = () => storage.loadLocalConfig(storage.getTenantId());

const isSkipped = ({ version, code }: Release): boolean => {
  const { lastVersion, lastVersionCode } = tenantSettings() ?? {};
  return lastVersion === version && lastVersionCode === code;
};

const skip = ({ version, code }: Release): void =>
  storage.saveLocalConfig({ ...tenantSettings(), lastVersion: version, lastVersionCode: code }, storage.getTenantId());

/** Closes the client, because the new release replaces it. On some systems only the user can close it. */
const makeRoom = (delay: number): void => {
  Toast.loading(t('正在跳转'), delay / 1000);
  setTimeout(() => exitApp().catch((error: unknown) => console.log('exitApp', String(error))), delay);
};

/** Opens or downloads the new release. If that fails, tells the user and returns false. */
const update = async ({ url, url2 }: VersionRecord, exitDelay: number): Promise<boolean> => {
  try {
    if (url2) {
      const address = new URL(url2, `${BASE_URL}/`).href;
      await openUrl(address);
      makeRoom(exitDelay);
    } else {
      Toast.loading(t('正在下载...'), 5);
      await fetchRelease(url);
    }
    return true;
  } catch (error) {
    logError('update', error);
    Toast.info(`${t('操作失败')},${error instanceof Error ? error.message : ''}`);
    return false;
  }
};

/** Head-mounted devices have no pointer for the dialog with the picture. */
const askWithoutPicture = (record: VersionRecord, option: UpdateOption, release: Release): void => {
  const { style_cancel } = ActionModal.buttonStyles();
  const grey = [style_cancel, { color: '#5b5b5b' }];
  const leave =
    option === 'force'
      ? { text: t('退出'), style: grey, onPress: () => void exitApp() }
      : { text: t('不更新'), style: grey, onPress: () => skip(release) };
  const accept = {
    text: t('更新'),
    style: [style_cancel, { color: AppTheme.labelTextActionColor }],
    onPress: () => void update(record, 3000),
  };
  ActionModal.alert(release.title, release.notes, [leave, accept]);
};

let openPrompt = '';

const showDialog = (record: VersionRecord, option: UpdateOption, release: Release): void => {
  const isForced = option === 'force';
  const accept = async () => {
    if ((await update(record, 1000)) && !isForced) closeOverlay(openPrompt);
  };
  const dialog = (
    <AppUpdateDialog
      notes={release.notes}
      onUpdate={() => void accept()}
      onCancel={
        isForced
          ? undefined
          : () => {
              skip(release);
              closeOverlay(openPrompt);
            }
      }
    />
  );
  openPrompt = openOverlay(dialog, {
    modal: true,
    backdropOpacity: 0.25,
    label: release.title,
    onClose: (isDismissed) => {
      if (!isDismissed) return;
      // The back key closes every dialog, so show a required update again.
      if (isForced) showDialog(record, option, release);
      else skip(release);
    },
  });
};

export const isPromptOpen = (): boolean => isOverlayOpen(openPrompt);

/** Offers the release, unless the user has skipped it and is not asking for updates. */
export const promptUpdate = (record: VersionRecord, option: UpdateOption, isAsked: boolean): void => {
  const release = describe(record);
  if (option === 'manual' && !isAsked && isSkipped(release)) console.log('用户选择忽略升级');
  else if (EditionConfig.isHardwareClient()) askWithoutPicture(record, option, release);
  else showDialog(record, option, release);
};
