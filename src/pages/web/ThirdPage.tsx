import { useState } from 'react';
import { withoutToken } from '#/bridge/address';
import type { NavInfo } from '#/bridge/PageView';
import type { HostMethods, ThirdBrowserHandle } from '#/bridge/ThirdBrowser';
import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { copyText } from '#/platform/device/clipboard';
import { openUrl } from '#/platform/shell';
import { Toast } from '#/widgets/overlay/Toast';
import { moduleOf, type WebTarget } from './findSource';
import { useSource } from './useSource';
import { WebFrame, type WebNavigation } from './WebFrame';

interface Params extends WebTarget {
  title?: string;
  /** Header settings of the web page that opens this one. */
  navInfo?: NavInfo;
  /** Passed on to the web page as its own parameters. */
  params?: { onDidFocusCallbackName?: string };
  /** Called with the data that the web page sends to its opener. */
  parentCallback?: (data: unknown) => void;
}

export interface ThirdPageProps<More = object> {
  navigation: WebNavigation;
  route?: { key?: string; params?: Params & More };
}

const openOutside = async (address: string): Promise<void> => {
  try {
    await openUrl(address);
  } catch (error) {
    logError('openUrl', error);
    Toast.info(`Can't handle url: ${address}`, 3);
  }
};

const copy = async (text: string, message: string): Promise<void> => {
  await copyText(text);
  Toast.info(message + text, 3);
};

/** Actions that help to find out why a module does not work. None of them reveals the login. */
const diagnosis = (address: string) => ({
  rows: [
    { key: 'reload', title: t('刷新') },
    { key: 'copy', title: 'copy request url' },
    { key: 'open', title: 'open in browser' },
    { key: 'error', title: 'copy error info data' },
  ],
  onSelect: (key: string, page: ThirdBrowserHandle | null, lastError: string) => {
    if (key === 'reload') page?.reloadPage();
    if (key === 'copy') void copy(address, 'copy successed：');
    if (key === 'open') void openOutside(address);
    if (key === 'error') void copy(lastError && JSON.stringify({ description: lastError }), 'Copy successed：');
  },
});

/** The page for a web module, an address or a text. */
export default function ThirdPage({ navigation, route, methods }: ThirdPageProps & { methods?: HostMethods }) {
  // The home passes a new record on each render, but the page keeps its first target.
  const [target] = useState<Params>(() => route?.params ?? {});
  const { source, problem } = useSource(target);

  const { navInfo, title, params, parentCallback } = target;
  const address = source && 'uri' in source ? withoutToken(source.uri) : '';
  return (
    <WebFrame
      navigation={navigation}
      source={source}
      title={title}
      navInfo={{ webViewProps: moduleOf(target).extData?.webViewProps, ...navInfo }}
      pageKey={route?.key}
      pageParams={target}
      initParams={params}
      parentCallback={parentCallback}
      methods={methods}
      menu={BASE_CONFIG.ENABLE_CONSOLE === '1' ? diagnosis(address) : undefined}
      visitFunction={params?.onDidFocusCallbackName}
      problem={problem}
    />
  );
}
