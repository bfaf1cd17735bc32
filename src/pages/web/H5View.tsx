import { useFocusEffect } from '@react-navigation/native';
import { use, useCallback, useEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ThirdBrowser, type ThirdBrowserHandle } from '#/bridge/ThirdBrowser';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import type { WebPageSource } from '#/platform/window/WebPage';
import { useEachVisit } from '#/rights/badges/useEachVisit';
import type { MenuNavigation } from '#/shell/menu';
import { FullScreen } from '#/shell/menu/fullScreen';
import { BrokenView } from '#/transport/network/BrokenView';
import { reachesServer } from '#/transport/network/connection';
import { ForeignHostBar } from '#/widgets/header/ForeignHostBar';
import { NoDataView } from '#/widgets/NoDataView';
import { useBackKey } from '#/widgets/tabs/useBackKey';
import './bridgeSlots';
import type { LeavingNavigation } from './header/useBackThroughPage';

/** The settings with which a module is shown. */
export interface ModuleLook {
  styles?: { container?: StyleProp<ViewStyle> };
  webViewProps?: { style?: StyleProp<ViewStyle> };
  onDidFocusCallbackName?: string;
  /** Disables the back key while the module is shown. */
  disabledBack?: boolean;
}

export interface WebViewHandle {
  /** Reloads the page if that is useful and loses nothing. */
  reloadPage(): void;
}

interface Props {
  navigation: MenuNavigation & LeavingNavigation;
  source?: WebPageSource | null;
  extData?: ModuleLook;
  onRef?: (view: WebViewHandle) => void;
}

/** A web page as a part of a home page. */
export default function H5View({ navigation, source, extData = {}, onRef }: Props) {
  const browser = useRef<ThirdBrowserHandle>(null);
  const [failed, setFailed] = useState<WebPageSource>();
  /** The origin of the page that a link has opened. Browsers do not reveal it. */
  const [origin, setOrigin] = useState('');
  const { setFull } = use(FullScreen);

  /** The page has opened another one for a result, which may just have arrived. */
  const hasAsked = useRef(false);
  useFocusEffect(
    useCallback(
      () => () => {
        hasAsked.current = browser.current?.isWaiting() ?? false;
      },
      [],
    ),
  );
  const latestOnRef = useRef(onRef);
  useEffect(() => {
    const reloadPage = () => {
      if (reachesServer() && !hasAsked.current && !browser.current?.isWaiting()) browser.current?.reloadPage();
    };
    latestOnRef.current?.({ reloadPage });
  }, []);

  const { disabledBack, onDidFocusCallbackName, webViewProps, styles: { container } = {} } = extData;
  useBackKey(navigation, () => disabledBack === true);
  useEachVisit(() => {
    browser.current?.onReturn();
    if (onDidFocusCallbackName && source) {
      browser.current?.call(onDidFocusCallbackName, `onDidFocus ${JSON.stringify(source)}`);
    }
  });

  if (!source) return <NoDataView text={t('暂无数据')} />;
  if (failed === source) {
    return <BrokenView onRetry={() => setFailed(undefined)} />;
  }
  return (
    <View style={[styles.view, container && [styles.clear, container], webViewProps?.style]}>
      <ForeignHostBar address={origin} />
      <ThirdBrowser
        key={'uri' in source ? source.uri : undefined}
        ref={browser}
        source={source}
        label={t('网页')}
        webViewProps={webViewProps}
        surroundings={{ navigation, setFullScreen: setFull, onPageGone: () => setFull?.(false) }}
        onStateChange={(state) => setOrigin(state.origin)}
        onError={() => {
          // The failed page can no longer end the full screen mode.
          setFull?.(false);
          setFailed(source);
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  view: { flex: 1, alignSelf: 'stretch', backgroundColor: color.white },
  clear: { backgroundColor: 'transparent' },
});
