import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import type { MenuNavigation } from '#/pages/common/menu';
import { onBack } from '#/platform/shell';
import { WebPage, type WebPageHandle, type WebPageSource } from '#/platform/WebPage';
import { useEachVisit } from '#/rights/badges/useEachVisit';
import { isOwnHost } from '#/services/transport/ownHosts';
import { BarItems, PageHeader } from '#/widgets/BarItems';
import { loadIcon } from '#/widgets/icons';
import { LoadingView } from '#/widgets/LoadingView';
import { NoDataView } from '#/widgets/NoDataView';
import { type MenuRow, RowMenu } from '#/widgets/RowMenu';
import { withoutToken } from './address';
import { WebProgressBar } from './WebProgressBar';

export type WebNavigation = MenuNavigation & { isFocused?(): boolean };

export interface WebMenu {
  rows: MenuRow[];
  onSelect: (key: string, page: WebPageHandle | null, lastError: string) => void;
}

interface Props {
  navigation: WebNavigation;
  /** Undefined while the address is looked up, null when there is none. */
  source?: WebPageSource | null;
  /** Stays; without it the header shows what the web page calls itself. */
  title?: string;
  /** Text that somebody wrote on the server: it is shown, and can do nothing else. */
  isText?: boolean;
  /** Shows a button that leaves the page however deep the user is in it. */
  needClose?: boolean;
  menu?: WebMenu;
  /** Stands in place of the web page. */
  problem?: ReactNode;
  /** A function of the web page that hears when the user comes back to it. */
  visitFunction?: string;
}

const blank = { loading: true, title: '', canGoBack: false };

/** A web page below a header of the client. Back leads through the web page first, then out of it. */
export function WebFrame({ navigation, source, title, isText, needClose, menu, problem, visitFunction }: Props) {
  const page = useRef<WebPageHandle>(null);
  const [state, setState] = useState(blank);
  const [progress, setProgress] = useState(0);
  const [error, setError] = useState('');
  const [lastError, setLastError] = useState('');

  useEffect(() => onBack(() => (navigation.isFocused?.() ?? false) && (page.current?.goBack() ?? false)), [navigation]);

  const isReturn = useRef(false);
  useEachVisit(() => {
    const hears = isReturn.current && visitFunction;
    isReturn.current = true;
    if (!hears) return;
    const name = JSON.stringify(visitFunction);
    const text = JSON.stringify(`onDidFocus ${JSON.stringify(source)}`);
    page.current?.run(`if (typeof window[${name}] === 'function') window[${name}](${text});`);
  });

  const uri = source && 'uri' in source ? source.uri : '';
  const close = () => navigation.goBack();
  const bar = { goBack: () => page.current?.goBack() || close(), canGoBack: () => navigation.canGoBack?.() ?? true };

  const retry = () => {
    setError('');
    setState(blank);
  };

  return (
    <View style={styles.page}>
      <PageHeader
        title={title ?? (state.title || withoutToken(uri))}
        left={
          <>
            <BarItems top navigation={bar} />
            {(needClose || state.canGoBack) && bar.canGoBack() && (
              <BarItems.LeftBarItem imageSource={loadIcon('icon_doc_close')} label={t('关闭')} onPress={close} />
            )}
          </>
        }
        right={
          menu && (
            <BarItems.RightBarItem
              imageSource={loadIcon('icon_doc_more_white')}
              label={t('更多')}
              onPress={(_navigation, _event, pressed) => {
                const select = (key: string) => menu.onSelect(key, page.current, lastError);
                if (pressed) RowMenu.popover(pressed, menu.rows, select);
              }}
            />
          )
        }
      />
      {problem || (source === undefined && <LoadingView />)}
      {source === null && <NoDataView text={t('暂无数据')} />}
      {!!error && <NoDataView type={NoDataView.TYPE_REQUEST_ERROR} onPress={retry} />}
      {source && !error && (
        <View style={styles.content}>
          <WebPage
            ref={page}
            source={source}
            label={title || state.title || t('网页')}
            isOwn={!isText && isOwnHost(uri)}
            onStateChange={setState}
            onProgress={setProgress}
            onError={(description) => {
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
