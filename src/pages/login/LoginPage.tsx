import type { StackScreenProps } from '@react-navigation/stack';
import { useEffect, useRef, useState } from 'react';
import { Keyboard, StatusBar } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { lazyPage } from '#/core/registry';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { publish } from '#/platform/events';
import type { LoginOutcome } from '#/services/session/login';
import { LoginDataCache } from '#/services/session/loginDataCache';
import { sendPendingLogouts } from '#/services/session/pendingLogouts';
import { hasMenus, reloadAuthorities } from '#/services/tenant';
import { NetWorkUtil } from '#/transport/network';
import { isClientOffline, isOfflineModal, reachesServer, setOfflineModal } from '#/transport/network/connection';
import { serverMessage } from '#/transport/request';
import { markRepliesStale } from '#/transport/responseCache';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { login, loginThird, sendSms } from './actions';
import { AccountLoginView, CodeLoginView, NewStyleLoginView } from './form/forms';
import type { LoginFormProps } from './form/LoginForm';
import { showLoginFailure } from './showLoginFailure';

/** The forms of single editions are loaded on demand. All others are part of this page. */
const WebLoginView = lazyPage(() => import('./form/WebLoginView'));
const QRScanLoginView = lazyPage(() => import('./scan/QRScanLoginView'));

/** The delay of the banner about the network, in milliseconds. */
const BANNER = 1000;

const chooseForm = () => {
  if (EditionConfig.isCustomLoginPage()) return WebLoginView;
  if (EditionConfig.isHardwareClient()) return QRScanLoginView;
  if (EditionConfig.isNewLoginStyle()) return NewStyleLoginView;
  return EditionConfig.hasEmailLogin() ? CodeLoginView : AccountLoginView;
};

/** Returns a message if the login must not be tried. */
const findRefusal = (password: string, byPassword: boolean): [text: string, seconds?: number] | undefined => {
  if (storage.isPrivateDisabled() !== false && EditionConfig.isShowPrivate()) return [t('请阅读并同意隐私政策')];
  if (!byPassword) return undefined;
  if (!EditionConfig.hasPasswordLogin()) return [t('请使用验证码方式登录'), 3];
  if (EditionConfig.validPassword(password)) return undefined;
  return [EditionConfig.validPasswordTip(t('密码强度不够，建议使用验证码方式登录'))];
};

const offerOnlineMode = () =>
  ActionModal.alertConfirm(t('提示'), t('当前操作环境为离线模式，要切换至在线模式吗?'), undefined, {
    onPress: () => {
      setOfflineModal(false);
      storage.setOfflineState(true);
    },
  });

/**
 * Loads the project's current rights and returns the reason if that fails. The home page then opens with the stored
 * rights. If there are none, the user chooses a project again, since this one may belong to the last user of the
 * device.
 */
const loadRights = async (): Promise<string | undefined> => {
  // Load the cached replies again, because they open the other projects when there is no network.
  markRepliesStale();
  try {
    await reloadAuthorities(storage.loadProject());
  } catch (error) {
    logError('loadRights', error);
    const text = t('获取权限失败, code: 002');
    if (hasMenus()) return text;
    storage.leaveProject();
    return serverMessage(error, text);
  }
};

const goOn = async (outcome: LoginOutcome | undefined, password = ''): Promise<void> => {
  if (!outcome) return;
  const needsRights = outcome === 'home' && reachesServer();
  const refusal = needsRights ? await loadRights() : undefined;
  ActionModal.close();
  if (outcome === 'newPassword') {
    storage.pushNext(null, 'ChangePasswordPage', { oldPassword: password });
    return;
  }
  storage.gotoHomeMain();
  // The last user may have left the device in offline mode, so offer to leave it if there is a network.
  if (isClientOffline()) NetWorkUtil.setShow();
  setTimeout(() => NetWorkUtil.showOverlay(null, false), BANNER);
  if (refusal) Toast.info(refusal);
};

export function LoginPage({ navigation }: StackScreenProps<{ LoginPage: undefined }>) {
  const isBusy = useRef(false);
  const [isDisabled, setDisabled] = useState(storage.isPrivateDisabled());
  /** After a reset the form starts again for this account, because it contains the old password. */
  const [lastReset, setLastReset] = useState({ userName: '', time: 0 });

  useEffect(() => {
    storage.homeNavigation = navigation;
  }, [navigation]);

  useEffect(() => {
    ActionModal.close();
    publish('AppWatermarkUpdate', {});
    void sendPendingLogouts();
    const banner = setTimeout(() => NetWorkUtil.showOverlay(null, false), BANNER);
    const { loginTokenThird } = storage;
    storage.loginTokenThird = undefined;
    if (loginTokenThird) loginThird(loginTokenThird).then(goOn);
    return () => {
      clearTimeout(banner);
      publish('AppWatermarkUpdate', {});
    };
  }, []);

  const loginAction: LoginFormProps['loginAction'] = (username, password, isInner = false, byPassword = true) => {
    if (isOfflineModal()) {
      offerOnlineMode();
      return false;
    }
    const refusal = findRefusal(password, byPassword);
    if (refusal) {
      Toast.info(...refusal);
      return false;
    }
    // The loading overlay covers the button, but the Enter key still works.
    if (isBusy.current) return false;
    isBusy.current = true;
    Keyboard.dismiss();
    // Shown until the request ends, because the button has no spinner of its own.
    ActionModal.loading(0);
    const inner = isInner && EditionConfig.hasInnerLoginModule();
    login(username, password, inner, byPassword)
      .then(async (outcome) => {
        if (outcome && outcome !== 'newPassword' && byPassword) await LoginDataCache.saveLoginUser(username, password);
        await goOn(outcome, password);
        // The last user may have left the device in offline mode, in which only earlier users of the device can log in.
        if (!outcome && isClientOffline()) offerOnlineMode();
      })
      .catch(showLoginFailure)
      .finally(() => {
        isBusy.current = false;
      });
    return true;
  };

  const resetPassword = (account: string) =>
    storage.pushNext(null, 'ForgotPage', {
      title: t('找回密码'),
      userName: account,
      onReset: (userName) => setLastReset({ userName, time: Date.now() }),
    });

  const Form = chooseForm();
  return (
    <>
      <StatusBar barStyle="light-content" backgroundColor={AppTheme.primaryColor} />
      <Form
        key={lastReset.time}
        userName={lastReset.userName || storage.getLoginUserName()}
        isDisabled={isDisabled}
        showPassword={EditionConfig.initLoginType()}
        loginAction={loginAction}
        fogotAction={resetPassword}
        privateShowAction={() => storage.pushNext(null, 'ShowPrivatePage')}
        privateUpdateAction={(disabled) => {
          storage.setPrivateDisabled(disabled);
          setDisabled(disabled);
        }}
        sendSms={sendSms}
      />
    </>
  );
}
