import { type ReactNode, use, useRef, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { withoutToken } from '#/bridge/address';
import type { NavInfo } from '#/bridge/PageView';
import { askToLeave } from '#/bridge/script';
import { type HostMethods, ThirdBrowser, type ThirdBrowserHandle } from '#/bridge/ThirdBrowser';
import { receivesLogin } from '#/core/hosts';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { WebPageSource } from '#/platform/window/WebPage';
import { useEachVisit } from '#/rights/badges/useEachVisit';
import type { MenuNavigation } from '#/shell/menu';
import { FullScreen } from '#/shell/menu/fullScreen';
import { BrokenView } from '#/transport/network/BrokenView';
import { BarItems } from '#/widgets/header/BarItems';
import { ForeignHostBar } from '#/widgets/header/ForeignHostBar';
import { loadIcon } from '#/widgets/icons/icons';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { type MenuRow, RowMenu } from '#/widgets/RowMenu';
import './bridgeSlots';
import { type BarRecord, type HeaderInfo, isHidden, lookOf, withNavInfo } from './header/headerInfo';
import { type LeavingNavigation, useBackThroughPage } from './header/useBackThroughPage';
import { WebHeader } from './header/WebHeader';
import { WebProgressBar } from './WebProgressBar';

export type WebNavigation = MenuNavigation & LeavingNavigation;

interface WebMenu {
  rows: MenuRow[];
  onSelect: (key: string, page: ThirdBrowserHandle | null, lastError: string) => void;
}

interface Props {
  navigation: WebNavigation;
  /** Undefined while the address is being determined, null if there is none. */
  source?: WebPageSource | null;
  /** A fixed title. Without it, the header shows the title of the web page. */
  title?: string;
  /** Text that was written on the server. Its page cannot call functions of the client. */
  isText?: boolean;
  /** Header settings of the opener. The web page can change them. */
  navInfo?: NavInfo;
  /** The parameters of this page, and those that it passes on to the web page. */
  pageParams?: object;
  initParams?: object;
  parentCallback?: (data: unknown) => void;
  /** The key of this page in the stack, with which the web page closes it. */
  pageKey?: string;
  menu?: WebMenu;
  /** Shown in place of the web page. */
  problem?: ReactNode;
  /** A function of the web page that is called when the user returns to it. */
  visitFunction?: string;
  /** Functions that only web pages opened here can call. */
  methods?: HostMethods;
}

const blank = { loading: true, title: '', canGoBack: false, origin: '' };

/** A web page below the client's header. Going back leads through the web page first, then out of it. */
export function WebFrame({ navigation, source, title, isText, menu, problem, visitFunction, ...opened }: Props) {
  const browser = useRef<ThirdBrowserHandle>(null);
  const insets = useSafeAreaInsets();
  const [state, setState] = useState(blank);
  const [progress, setProgress] = useState(0);
  const [error, setError] = useState('');
  const [lastError, setLastError] = useState('');
  const [isFullScreen, setFullScreen] = useState(false);
  const around = use(FullScreen);

  const [given] = useState(() => withNavInfo({ titleFix: title }, opened.navInfo ?? {}));
  const [info, draw] = useState(given);
  // The page may set its back callback and go back before the next render.
  const latest = useRef(info);
  const setInfo = (next: HeaderInfo) => {
    latest.current = next;
    draw(next);
  };
  const updateNav = (change: NavInfo) => setInfo(withNavInfo(latest.current, change));

  const askPage = (): boolean => {
    const { backJsCallback } = latest.current;
    if (!backJsCallback) return false;
    updateNav({ backJsCallback: null });
    browser.current?.jsCallback(askToLeave(backJsCallback));
    return true;
  };
  const goBack = () => browser.current?.goBack() ?? false;
  const isBackDisabled = ({ options }: HeaderInfo) => options?.disabledBack === true;
  useBackThroughPage(
    navigation,
    { goBack, ask: askPage, isBackDisabled: () => isBackDisabled(latest.current) },
    !error && (state.canGoBack || isBackDisabled(info)),
  );

  const isReturn = useRef(false);
  useEachVisit(() => {
    if (isReturn.current) browser.current?.onReturn();
    if (isReturn.current && visitFunction) {
      browser.current?.call(visitFunction, `onDidFocus ${JSON.stringify(source)}`);
    }
    isReturn.current = true;
  });

  const uri = source && 'uri' in source ? source.uri : '';
  const leave = () => navigation.goBack();
  const pressBar = (record: BarRecord) => {
    const command = browser.current?.nextCmd(record);
    if (command && record.callData) browser.current?.call(record.callData, command.id);
  };
  const surroundings = {
    navigation,
    pageParams: opened.pageParams,
    parentCallback: opened.parentCallback,
    updateNav,
    setFullScreen: (enabled: boolean) => {
      setFullScreen(enabled);
      around.setFull?.(enabled);
    },
    close: () => {
      updateNav({ backJsCallback: null });
      storage.goBack(navigation, opened.pageKey);
    },
    // The buttons and the back callback belong to the page that has gone.
    onPageGone: () => setInfo(given),
  };

  const retry = () => {
    setError('');
    setState(blank);
  };
  // Browsers do not reveal the address that a link has opened.
  const shown = state.origin || uri;
  // On foreign pages the header stays visible, so that users see that it is not the client that asks for data.
  const isBare = (isFullScreen || isHidden(info)) && (!source || receivesLogin(shown));
  const { barColor, barStyle, title: ownTitle } = lookOf(info);

  return (
    <View style={styles.page}>
      <StatusBar hidden={isFullScreen} barStyle={barStyle} />
      {isBare ? (
        !isFullScreen && <View style={{ height: insets.top, backgroundColor: barColor ?? AppTheme.navBarColor }} />
      ) : (
        <WebHeader
          info={info}
          title={ownTitle ?? (state.title || withoutToken(uri))}
          canLeave={navigation.canGoBack?.() ?? true}
          isDeep={state.canGoBack}
          onBack={() => goBack() || leave()}
          onClose={leave}
          onBarPress={pressBar}
          right={
            menu && (
              <BarItems.RightBarItem
                imageSource={loadIcon('icon_doc_more_white')}
                label={t('更多')}
                onPress={(_navigation, _event, pressed) => {
                  const select = (key: string) => menu.onSelect(key, browser.current, lastError);
                  if (pressed) RowMenu.popover(pressed, menu.rows, select);
                }}
              />
            )
          }
        />
      )}
      <ForeignHostBar address={shown} />
      {problem || (source === undefined && <LoadingView />)}
      {source === null && <NoDataView text={t('暂无数据')} />}
      {!!error && <BrokenView onRetry={retry} />}
      {source && !error && (
        <View style={[styles.content, info.containerStyle]}>
          <ThirdBrowser
            ref={browser}
            source={source}
            label={ownTitle || state.title || t('网页')}
            isText={isText}
            initParams={opened.initParams}
            webViewProps={info.webViewProps}
            {...opened.methods}
            surroundings={surroundings}
            onStateChange={setState}
            onProgress={setProgress}
            onError={(description) => {
              // The failed page can no longer end the full screen mode.
              surroundings.setFullScreen(false);
              setError(description || t('加载失败'));
              setLastError(description);
            }}
          />
          {state.loading && (
            <View style={styles.waiting}>
              <LoadingView type="simple" />
            </View>
          )}
          {state.loading && <WebProgressBar progress={progress} />}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  content: { flex: 1 },
  waiting: { position: 'absolute', inset: 0, pointerEvents: 'none' },
});
