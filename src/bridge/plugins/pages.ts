import { Dimensions } from 'react-native';
import { MESSAGE_TYPE_NOTIFICATION } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { namedPage } from '#/core/pages';
import { type PageParams, storage } from '#/core/session';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import type { LinkRecord } from '#/rights/messages/message';
import { openWithRights, waitForRights } from '#/rights/messages/openPage';
import { type FilterInfo, FilterPaneView } from '#/widgets/filter/FilterPaneView';
import { Toast } from '#/widgets/overlay/Toast';
import { answeredBy, type PageData, type Plugin, plain, silent, single } from '../action';
import { filled } from '../address';
import { paramsFromPage } from '../fromPage';
import { openPage } from '../openPage';
import type { NavInfo, PageView } from '../PageView';
import { refuse } from '../refusal';

interface Target {
  moduleCode?: string;
  pageName?: string;
  url?: string;
  businessCode?: string;
  needAuthInfo?: boolean;
  navInfo?: NavInfo;
  params?: PageParams;
  replaceMode?: boolean;
}

/** Opens a page of the client, or the page that shows a web module or an address. */
const open = async (target: Target, view: PageView): Promise<void> => {
  const { moduleCode, pageName, replaceMode = false, params, ...address } = target;
  if (pageName && moduleCode) {
    await openWithRights(
      view.navigation,
      { moduleCode },
      namedPage(pageName),
      paramsFromPage(pageName, params ?? {}),
      replaceMode,
    );
    return;
  }
  if (pageName) await waitForRights(pageName);
  const { businessCode, needAuthInfo, navInfo } = address;
  // With a module code, the module's own address counts, not the one that the page sends.
  const isModule = !pageName && Boolean(moduleCode);
  // The page that shows the address adds the login itself, so that the login is not stored in the navigation state.
  const uri = needAuthInfo ? address.url : filled(address.url);
  const web = {
    source: uri && !isModule ? { uri } : null,
    moduleCode,
    businessCode,
    needAuthInfo,
    navInfo,
    params,
    parentCallback: view.parentCallBack,
  };
  // A module's page is always opened on top, even if the request says to replace the current page.
  openPage(view, pageName ?? 'ThirdPage', pageName ? params : web, replaceMode && !isModule);
};

const webViewUpdate = 'webViewUpdate';

interface FilterData {
  filterInfo?: Partial<FilterInfo>;
  config?: { returnAll?: boolean };
}

/** The filter pane expects complete groups, so add the lists that a page leaves out. */
const completed = (info?: Partial<FilterInfo>): FilterInfo => ({
  ...info,
  groups: (info?.groups ?? []).map((group) => ({ ...group, items: group.items ?? [] })),
});

const filter = ({ filterInfo, config, callbackName }: FilterData & PageData, view: PageView) => {
  FilterPaneView.showFilterRight(
    completed(filterInfo),
    (result, action) => {
      if (!result && !config?.returnAll) return;
      const values = result && FilterPaneView.convertFilterData(result);
      view.call(callbackName, result ? { ...result, hasChange: true, values } : {}, true, String(action ?? ''));
    },
    (group, item) => {
      item.selected = !item.selected;
      return group;
    },
  );
};

const setFullScreen = ({ enabled = true }: { enabled?: boolean }, view: PageView) => {
  const set = view.host.setFullScreen ?? refuse(t('此处不支持全屏'));
  // Restores the header when the page ends in full screen mode.
  if (enabled) view.listen('fullScreen', () => set(false));
  else view.stop('fullScreen');
  set(enabled);
  const { width, height, scale, fontScale } = Dimensions.get('window');
  return { enabled, windowInfo: { width, height, scale, fontScale } };
};

interface Leaving {
  count?: number;
  data?: unknown;
}

/** Closes pages of the client. `data` is passed to the page that opened this one. */
const leave = ({ count = 1, data }: Leaving, { host, navigation }: PageView) => {
  if (data !== undefined) host.parentCallback?.(data);
  storage.pop(navigation, count);
};

/** Only a web page with a page of the client around it has a header. */
const changeHeader = ({ host }: PageView, change: NavInfo) => (host.updateNav ?? refuse(t('此处没有标题栏')))(change);

const headerAnswer = answeredBy(({ ok, reason }) => ['', ok || reason, ok]);

/** Navigation in the client, and what a web page may change of the page around it. */
export const pages: Plugin = {
  openPage: silent<Target>(open),
  replacePage: silent<Target>((target, view) => open({ ...target, replaceMode: true }, view)),
  reloadPage: silent((_data, view) => view.host.reload()),
  closePage: silent((_data, view) => view.host.close?.()),
  pop: silent<Leaving>(leave),
  h5Pop: silent<Leaving>(leave),
  goBack: silent((_data, view) => view.host.goBack() || storage.pop(view.navigation)),
  getNavigationParams: plain((_data, view) => view.host.pageParams ?? {}),
  enablePubSub: silent<{ topic?: string }>((data, view) => view.enablePubSub({ topic: webViewUpdate, ...data })),
  disablePubSub: silent<{ topic?: string }>((data, view) => view.disablePubSub({ topic: webViewUpdate, ...data })),
  pubSubData: {
    ...silent<{ topic?: string | null }>(({ topic, ...data }, view) =>
      view.pubSubData({ ...data, topic: topic ?? webViewUpdate }),
    ),
    isHandedOn: true,
  },
  updateNavInfo: headerAnswer<{ navInfo?: NavInfo }>(({ navInfo }, view) => navInfo && changeHeader(view, navInfo)),
  updateNavOptions: headerAnswer<{ options?: NavInfo }>(({ options }, view) =>
    changeHeader(view, { addedOptions: options }),
  ),
  openFilterPane: silent<FilterData>(filter),
  openPane: silent<{ paneKey: string; config?: object }>(({ paneKey, config = {} }, view) =>
    storage.openPane?.('FilterPaneView', paneKey, config, view.navigation ?? undefined),
  ),
  closePane: silent<{ paneKey: string }>(({ paneKey }) => FilterPaneView.closePane(paneKey)),
  openMessage: {
    ...silent<LinkRecord>((data, view) =>
      MessageOpener.openMessage(view.navigation, {
        messageType: MESSAGE_TYPE_NOTIFICATION,
        link: JSON.stringify(paramsFromPage(data.mobile?.type, data)),
        paramsFor: paramsFromPage,
      }),
    ),
    isHandedOn: true,
  },
  switchUserPage: silent<{ data?: unknown; userData?: { token?: string; tenantId?: Id; projectId?: Id } }>(
    ({ data, userData = {} }, view) =>
      MessageOpener.switchUserPage(data, view.navigation, userData, (ok, text) => {
        if (!ok) Toast.info(text || t('切换失败！'));
      }),
  ),
  fullScreen: single(setFullScreen),
};
