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
  /** Runs a script in the page that shows, if it is one that the client trusts. */
  jsCallback(script: string): void;
  /** Calls a function of the page. */
  call(name: string, ...args: unknown[]): void;
  nextCmd(item: unknown): Command | undefined;
  /** The user comes back from a page that has been above. */
  onReturn(): void;
  reloadPage(): void;
  /** The page has asked for something, and would miss the answer if it were loaded anew. */
  isWaiting(): boolean;
  goBack(): boolean;
}

/** What the page of the client around this view does for the web page. */
interface Surroundings extends Omit<ViewHost, 'run' | 'reload' | 'goBack'> {
  /** Another web page has taken the place of the one that spoke. */
  onPageGone?: () => void;
}

/** Methods of the host for its pages, and who carries them out. */
export interface HostMethods {
  injectJS?: PageMethods;
  onUserMessage?: (action: string, data: PageData, view: PageView) => boolean;
}

interface Props extends HostMethods {
  ref?: Ref<ThirdBrowserHandle>;
  source: WebPageSource;
  label: string;
  surroundings?: Surroundings;
  /** Text that somebody wrote on the server: it is shown, and can do nothing else. */
  isText?: boolean;
  /** What the page was opened with; it finds this under `params` of its bridge object. */
  initParams?: object;
  /** How a module wants its page to be shown, as the server or the page itself has it. */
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

/** Android's older web views leave their lower fields behind the keyboard. All others make room by themselves. */
const Room = platformName === 'android' ? AboveKeyboard : Fragment;

const read = (text: string): Message | undefined => {
  try {
    const { action, data, page, secret } = JSON.parse(text) ?? {};
    return typeof action === 'string' ? { action, data: data ?? {}, page, secret } : undefined;
  } catch {
    // Pages also send texts to others than the client.
    return undefined;
  }
};

/** A web page that can call the client, if it comes from where web modules live. Any other page is only shown. */
export function ThirdBrowser({ ref, source, surroundings = {}, initParams, injectJS = [], ...props }: Props) {
  const page = useRef<WebPageHandle>(null);
  const view = useRef<PageView>(null);
  const onUserMessage = useLatest(props.onUserMessage);
  const isTrusted = !props.isText && 'uri' in source && hasBridge(source.uri);
  // Old systems give every frame of a page its address. Only pages in which the client runs its script know this.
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

  /** The page that speaks. Its first word ends the one that stood there before. */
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

  const hear = useCallback(
    ({ data: text, origin, knowsSender }: WebPageMessage) => {
      const message = hasBridge(origin) ? read(text) : undefined;
      if (!message) return;
      const { action, data, page: id } = message;
      if (message.secret !== secret) {
        // Modules may also post by themselves, even before the client's script is there. That script says it again, so
        // that the answer finds this very page.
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
    // A page from elsewhere says nothing, so its address tells that the former one is gone. Browsers hide that of every
    // host but the client's own; there each load brings another page, and a module's page speaks after it has loaded.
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
        onMessage={hear}
        onStateChange={report}
        onProgress={props.onProgress}
        onDownload={(url) => void saveOffered(url)}
        onError={props.onError}
      />
    </Room>
  );
}
