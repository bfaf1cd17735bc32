import { Component, type ReactElement, type ReactNode } from 'react';
import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { ViewOrderProvider } from '#/core/viewOrder';
import { isWebClient } from '#/platform/client';
import { publish } from '#/platform/events';
import { notificationsDevices, type PushListener, PushNotification } from '#/services/push';
import { NetWorkUtil } from '#/transport/network';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { closeAllOverlays } from '#/widgets/overlay';
import { Toast } from '#/widgets/overlay/Toast';
import { makeStackCustom, type StackInstance } from './makeStackCustom';
import type { ParkedMessage } from './pushMessages';
import { RouteTable } from './RouteTable';
import { chooseStart } from './startRule';

/**
 * The root of all pages. It creates the stack by the start rule, and creates a new one whenever the session changes.
 */
export abstract class AppBase extends Component {
  nextKey = 0;
  currentStack: ReactElement | null = null;
  rootStackRef: StackInstance | null = null;
  /** A push message that waits for the next stack. */
  pushNotificationData: ParkedMessage | null = null;

  constructor(props: object) {
    super(props);
    storage.releadApp = this.releadApp;
    PushNotification.addListener(this.onPushMessage);
    this.currentStack = this.initStack();
  }

  /** Adds the state, the settings and the theme around the stack. */
  abstract renderPage(key: number, stack: ReactElement): ReactNode;

  componentDidMount() {
    storage.onOrgUpdate?.(storage.loadProject());
    if (!isWebClient()) NetWorkUtil.registNetWorkListener(storage.getRootNavigation());
  }

  componentWillUnmount() {
    PushNotification.removeListener(this.onPushMessage);
  }

  onPushMessage: PushListener = async (message, tenantId) => {
    const { receivePush } = await import('./pushMessages');
    await receivePush(message, tenantId, (parked) => {
      this.pushNotificationData = parked;
      storage.gotoHomePage();
    });
  };

  initStack(): ReactElement {
    const { page, kind } = chooseStart();
    if (kind >= 3) {
      void this.notificationsDevices();
      setTimeout(() => PushNotification.firePushMessage(), 200);
    }
    const settings = { initialRouteName: page, initialRouteParams: { isRoot: true } };
    storage.currentRouteName = page;
    storage.initialRouteName = page;
    return makeStackCustom(RouteTable, settings, this.onRef, this.nextKey);
  }

  async notificationsDevices() {
    try {
      await notificationsDevices();
    } catch (error) {
      console.log('notificationsDevices', String(error));
      Toast.info(t('注册推送通知失败'), 1.5);
    }
  }

  onRef = (instance: StackInstance) => {
    this.rootStackRef = instance;
    storage.rootNav = instance._navigation;
    publish('AppWatermarkUpdate', {});
    const parked = this.pushNotificationData;
    if (!parked) return;
    this.pushNotificationData = null;
    setTimeout(async () => (await import('./pushMessages')).openParked(parked), 400);
  };

  /** Discards the stack with all its pages, and starts again with the current session. */
  releadApp = () => {
    Toast.hide();
    // Also closes the questions that wait in the queue, because their pages are gone.
    ActionModal.close();
    closeAllOverlays();
    Keyboard.dismiss();
    // The pages of another project, which a message has opened, are gone as well.
    storage.resetTempProjectInfo();
    this.currentStack = null;
    this.nextKey += 1;
    this.forceUpdate(() => storage.onOrgUpdate?.(storage.loadProject()));
  };

  render() {
    this.currentStack ??= this.initStack();
    return <ViewOrderProvider dataKey="favApps">{this.renderPage(this.nextKey, this.currentStack)}</ViewOrderProvider>;
  }
}
