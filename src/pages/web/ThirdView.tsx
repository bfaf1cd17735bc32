import { useEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ThirdBrowser, type ThirdBrowserHandle } from '#/bridge/ThirdBrowser';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { color } from '#/core/tokens';
import type { MenuNavigation } from '#/pages/common/menu';
import type { WebPageSource } from '#/platform/WebPage';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { useEachVisit } from '#/rights/badges/useEachVisit';
import { LoadingView } from '#/widgets/LoadingView';
import { NoDataView } from '#/widgets/NoDataView';
import './bridgeSlots';
import { findSource } from './findSource';
import { type LeavingNavigation, useBackKey } from './header/useLeaving';

interface Props {
  navigation: MenuNavigation & LeavingNavigation;
  route?: { params?: { menuId?: Id } };
  menuId?: Id;
  /** Stand in where the menu entry and its module name none. */
  moduleCode?: string;
  businessCode?: string;
  onRef?: (view: { reloadPage(): void }) => void;
  /** The web module wants the whole window, or gives it back. */
  onFullScreen?: (enabled: boolean) => void;
}

/** What a module says about how it wants to be shown. */
interface Look {
  styles?: { container?: StyleProp<ViewStyle> };
  webViewProps?: { style?: StyleProp<ViewStyle> };
  onDidFocusCallbackName?: string;
  /** The back key does nothing while the module shows. */
  disabledBack?: boolean;
}

/** The web module of a menu entry, as a part of a home page. */
export default function ThirdView({ navigation, route, onRef, onFullScreen, ...given }: Props) {
  const browser = useRef<ThirdBrowserHandle>(null);
  const menuId = given.menuId ?? route?.params?.menuId;
  const moduleCode = (menuId && AuthorityUtil.getMenuInfoById(menuId).moduleCode) || given.moduleCode;
  const { businessCode } = given;
  const look = (AuthorityUtil.getModuleInfoByCode(moduleCode)?.extData ?? {}) as Look;
  const [source, setSource] = useState<WebPageSource | null>();
  const [attempt, setAttempt] = useState(1);
  const [failedAttempt, setFailedAttempt] = useState(0);

  useEffect(() => {
    let isOpen = true;
    findSource({ moduleCode, businessCode }).then(
      (found) => isOpen && setSource(found),
      (error: unknown) => {
        logError('ThirdView', error);
        if (isOpen) setFailedAttempt(attempt);
      },
    );
    return () => {
      isOpen = false;
    };
  }, [moduleCode, businessCode, attempt]);

  const tell = useRef(onRef);
  useEffect(() => tell.current?.({ reloadPage: () => browser.current?.reloadPage() }), []);

  const { disabledBack, onDidFocusCallbackName, webViewProps, styles: { container } = {} } = look;
  useBackKey(navigation, () => disabledBack === true);

  useEachVisit(() => {
    browser.current?.onReturn();
    if (onDidFocusCallbackName && source) {
      browser.current?.call(onDidFocusCallbackName, `onDidFocus ${JSON.stringify(source)}`);
    }
  });

  if (failedAttempt === attempt) {
    return <NoDataView type={NoDataView.TYPE_REQUEST_ERROR} onPress={() => setAttempt(attempt + 1)} />;
  }
  if (source === undefined) return <LoadingView />;
  if (!source) return <NoDataView text={t('暂无数据')} />;
  return (
    <View style={[styles.view, container && [styles.clear, container], webViewProps?.style]}>
      <ThirdBrowser
        ref={browser}
        source={source}
        label={t('网页')}
        webViewProps={webViewProps}
        surroundings={{ navigation, setFullScreen: onFullScreen }}
        onError={() => setFailedAttempt(attempt)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  view: { flex: 1, alignSelf: 'stretch', backgroundColor: color.white },
  clear: { backgroundColor: 'transparent' },
});
