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
import { makeStackCustom, options, type StackInstance } from './makeStackCustom';
import type { ParkedMessage } from './pushMessages';
import { RouteTable } from './RouteTable';
import { chooseStart } from './startRule';

/** The root of all pages: it builds the stack by the start rule, and builds it anew whenever the session changes hands. */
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

  /** What stands around the stack: state, settings and theme. */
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
    const settings = { initialRouteName: page, initialRouteParams: { isRoot: true }, navigationOptions: options };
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

  /** Throws the stack away with all its pages and begins again with what the session says now. */
  releadApp = () => {
    Toast.hide();
    // With the questions that wait behind the one that shows: the pages that ask them are gone.
    ActionModal.close();
    closeAllOverlays();
    Keyboard.dismiss();
    // The pages of another project, to which a message has led, are gone as well.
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
