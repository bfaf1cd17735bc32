import { Fragment, type Ref, useCallback, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { hasBridge } from '#/core/hosts';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { randomKey } from '#/offline/projectQueues/randomKey';
import { platformName } from '#/platform/client';
import { useLatest } from '#/platform/useLatest';
import {
  pageSettings,
  WebPage,
  type WebPageHandle,
  type WebPageMessage,
  type WebPageSource,
  type WebPageState,
} from '#/platform/window/WebPage';
import { AboveKeyboard } from '#/widgets/inputs/AboveKeyboard';
import { callbackOf, type PageData } from './action';
import { saveOffered } from './offeredFile';
import { type Command, PageView, type ViewHost } from './PageView';
import { getLoaderInjectedJS, type PageMethods } from './pageScript';
import { onApiMessage, pageMethods } from './registry';
import { callOf } from './script';

export interface ThirdBrowserHandle {
  /** Runs a script in the current page if the client trusts it. */
  jsCallback(script: string): void;
  /** Calls a function of the page. */
  call(name: string, ...args: unknown[]): void;
  nextCmd(item: unknown): Command | undefined;
  /** Called when the user comes back from a page above this one. */
  onReturn(): void;
  reloadPage(): void;
  /** True while the page waits for a reply, which would be lost if the page were reloaded. */
  isWaiting(): boolean;
  goBack(): boolean;
}

/** What the client's page around this view provides to the web page. */
interface Surroundings extends Omit<ViewHost, 'run' | 'reload' | 'goBack'> {
  /** Called when another web page has replaced the one that sent messages. */
  onPageGone?: () => void;
}

/** Additional methods for the pages in this view, and the function that handles them. */
export interface HostMethods {
  injectJS?: PageMethods;
  onUserMessage?: (action: string, data: PageData, view: PageView) => boolean;
}

interface Props extends HostMethods {
  ref?: Ref<ThirdBrowserHandle>;
  source: WebPageSource;
  label: string;
  surroundings?: Surroundings;
  /** Text written on the server. It is only shown, and cannot call the client. */
  isText?: boolean;
  /** Parameters of the page. The page finds them as `params` of its bridge object. */
  initParams?: object;
  /** Display settings of a module's page, in the format of the server or of the page itself. */
  webViewProps?: unknown;
  onLoadEnd?: () => void;
  onStateChange?: (state: WebPageState) => void;
  onProgress?: (progress: number) => void;
  onError?: (description: string) => void;
}

interface Message {
  action: string;
  data: PageData;
  page: string;
  secret: string;
}

/** Older web views on Android leave the lower fields behind the keyboard. All others adjust by themselves. */
const Room = platformName === 'android' ? AboveKeyboard : Fragment;

const read = (text: string): Message | undefined => {
  try {
    const { action, data, page, secret } = JSON.parse(text) ?? {};
    return typeof action === 'string' ? { action, data: data ?? {}, page, secret } : undefined;
  } catch {
    // Pages also post texts that are not meant for the client.
    return undefined;
  }
};

/** Shows a web page. The page can call the client if it comes from a host of web modules. */
export function ThirdBrowser({ ref, source, surroundings = {}, initParams, injectJS = [], ...props }: Props) {
  const page = useRef<WebPageHandle>(null);
  const view = useRef<PageView>(null);
  const onUserMessage = useLatest(props.onUserMessage);
  const isTrusted = !props.isText && 'uri' in source && hasBridge(source.uri);
  // On old systems, messages from any frame carry the address of the whole page. Only pages in which the client's
  // script runs know this secret.
  const [secret] = useState(randomKey);
  const [pageScript] = useState(() => getLoaderInjectedJS([...pageMethods(), ...injectJS], initParams, secret));
  const around = useLatest(surroundings);
  const [host] = useState<ViewHost>(() => ({
    run: (script, origin) => page.current?.run(script, origin),
    reload: () => page.current?.reload(),
    goBack: () => page.current?.goBack() ?? false,
    get navigation() {
      return around.current.navigation;
    },
    get pageParams() {
      return around.current.pageParams;
    },
    get updateNav() {
      return around.current.updateNav;
    },
    get close() {
      return around.current.close;
    },
    get setFullScreen() {
      return around.current.setFullScreen;
    },
    get parentCallback() {
      return around.current.parentCallback;
    },
  }));

  const leave = useCallback(() => {
    if (!view.current) return;
    view.current.end();
    view.current = null;
    around.current.onPageGone?.();
  }, []);
  useEffect(() => () => view.current?.end(), []);

  useImperativeHandle(
    ref,
    () => ({
      jsCallback: (script) => view.current?.jsCallback(script),
      call: (name, ...args) => view.current?.call(name, ...args),
      nextCmd: (item) => view.current?.nextCmd(item),
      onReturn: () => view.current?.onReturn(),
      reloadPage: host.reload,
      isWaiting: () => view.current?.isWaiting ?? false,
      goBack: host.goBack,
    }),
    [host],
  );

  /** The view of the page that sent a message. The first message of a new page ends the previous one. */
  const viewOf = useCallback(
    (origin: string, id: string): PageView => {
      const current = view.current;
      if (current?.origin === origin && id === current.id) return current;
      leave();
      view.current = new PageView(host, origin, id);
      return view.current;
    },
    [host, leave],
  );

  const receive = useCallback(
    ({ data: text, origin, knowsSender }: WebPageMessage) => {
      const message = hasBridge(origin) ? read(text) : undefined;
      if (!message) return;
      const { action, data, page: id } = message;
      if (message.secret !== secret) {
        // Modules may also post messages themselves, even before the client's script has run. Run it and let it repeat
        // the message, so that the reply reaches this page.
        if (knowsSender && !message.secret)
          page.current?.run(`${pageScript}\n${callOf('bridgeRepeat', action, data)}`, origin);
        return;
      }
      const sender = viewOf(origin, id);
      if (action === 'bridgeReady') return;
      try {
        if (onUserMessage.current?.(action, data, sender) || onApiMessage(action, data, sender)) return;
        sender.call(callbackOf(data), false, t('功能开发中'));
      } catch (error) {
        logError(`web page, ${action}`, error);
      }
    },
    [secret, pageScript, viewOf],
  );

  const report = (state: WebPageState) => {
    // A foreign page sends no messages, so its origin shows that the previous page is gone. Browsers hide the origin of
    // every host but the client's own. There, each load counts as a new page, and a module's page sends its first
    // message after it has loaded.
    if (!state.loading && state.origin !== view.current?.origin) leave();
    if (!state.loading) props.onLoadEnd?.();
    props.onStateChange?.(state);
  };

  return (
    <Room>
      <WebPage
        ref={page}
        source={source}
        label={props.label}
        isOwn={isTrusted}
        pageScript={pageScript}
        settings={pageSettings(props.webViewProps)}
        onMessage={receive}
        onStateChange={report}
        onProgress={props.onProgress}
        onDownload={(url) => void saveOffered(url)}
        onError={props.onError}
      />
    </Room>
  );
}
