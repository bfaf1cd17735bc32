import { type ReactNode, use, useRef, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { withoutToken } from '#/bridge/address';
import type { NavInfo } from '#/bridge/PageView';
import { askToLeave } from '#/bridge/script';
import { type HostMethods, ThirdBrowser, type ThirdBrowserHandle } from '#/bridge/ThirdBrowser';
import { takesLogin } from '#/core/hosts';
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
import { StrangerBar } from '#/widgets/header/StrangerBar';
import { loadIcon } from '#/widgets/icons/icons';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { type MenuRow, RowMenu } from '#/widgets/RowMenu';
import './bridgeSlots';
import { type BarRecord, type HeaderInfo, isHidden, lookOf, withNavInfo } from './header/headerInfo';
import { type LeavingNavigation, useLeaving } from './header/useLeaving';
import { WebHeader } from './header/WebHeader';
import { WebProgressBar } from './WebProgressBar';

export type WebNavigation = MenuNavigation & LeavingNavigation;

interface WebMenu {
  rows: MenuRow[];
  onSelect: (key: string, page: ThirdBrowserHandle | null, lastError: string) => void;
}

interface Props {
  navigation: WebNavigation;
  /** Undefined while the address is looked up, null when there is none. */
  source?: WebPageSource | null;
  /** Stays; without it the header shows what the web page calls itself. */
  title?: string;
  /** Text that somebody wrote on the server: it is shown, and can do nothing else. */
  isText?: boolean;
  /** What the opener says about the header; the web page may change it. */
  navInfo?: NavInfo;
  /** What the page of the client was opened with, and of that what the web page finds as its own parameters. */
  pageParams?: object;
  initParams?: object;
  parentCallback?: (data: unknown) => void;
  /** The key of this page in the stack, by which the web page closes it. */
  pageKey?: string;
  menu?: WebMenu;
  /** Stands in place of the web page. */
  problem?: ReactNode;
  /** A function of the web page that hears when the user comes back to it. */
  visitFunction?: string;
  /** What only web pages opened here can call. */
  methods?: HostMethods;
}

const blank = { loading: true, title: '', canGoBack: false, origin: '' };

/** A web page below a header of the client. Back leads through the web page first, then out of it. */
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
  // The page may ask for its say and go back in one breath, before anything is drawn.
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
  useLeaving(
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
    // Its buttons and its say go with the page.
    onPageGone: () => setInfo(given),
  };

  const retry = () => {
    setError('');
    setState(blank);
  };
  // Browsers keep to themselves where a link has led.
  const shown = state.origin || uri;
  // Whoever fills in what he reads has to see that it is not the client that asks.
  const isBare = (isFullScreen || isHidden(info)) && (!source || takesLogin(shown));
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
      <StrangerBar address={shown} />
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
              // Nobody else could end that now.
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
