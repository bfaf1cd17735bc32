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
import { StrangerBar } from '#/widgets/header/StrangerBar';
import { NoDataView } from '#/widgets/NoDataView';
import { useBackKey } from '#/widgets/tabs/useBackKey';
import './bridgeSlots';
import type { LeavingNavigation } from './header/useLeaving';

/** What a module says about how it wants to be shown. */
export interface ModuleLook {
  styles?: { container?: StyleProp<ViewStyle> };
  webViewProps?: { style?: StyleProp<ViewStyle> };
  onDidFocusCallbackName?: string;
  /** The back key does nothing while the module shows. */
  disabledBack?: boolean;
}

export interface WebViewHandle {
  /** Loads the page anew where that brings something, and takes nothing away. */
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
  /** Where a link has led; browsers keep that to themselves. */
  const [origin, setOrigin] = useState('');
  const { setFull } = use(FullScreen);

  /** The page has sent its user for something, and may just have got it. */
  const hasAsked = useRef(false);
  useFocusEffect(
    useCallback(
      () => () => {
        hasAsked.current = browser.current?.isWaiting() ?? false;
      },
      [],
    ),
  );
  const tell = useRef(onRef);
  useEffect(() => {
    const reloadPage = () => {
      if (reachesServer() && !hasAsked.current && !browser.current?.isWaiting()) browser.current?.reloadPage();
    };
    tell.current?.({ reloadPage });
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
      <StrangerBar address={origin} />
      <ThirdBrowser
        key={'uri' in source ? source.uri : undefined}
        ref={browser}
        source={source}
        label={t('网页')}
        webViewProps={webViewProps}
        surroundings={{ navigation, setFullScreen: setFull, onPageGone: () => setFull?.(false) }}
        onStateChange={(state) => setOrigin(state.origin)}
        onError={() => {
          // Nobody else could end that now.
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
