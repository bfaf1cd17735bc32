import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { useLatest } from '#/platform/useLatest';
import { originOf, ScriptQueue, type WebPageProps, type WebPageSource } from './WebPageProps';

export * from './WebPageProps';

/**
 * Returns the sandbox that keeps pages from navigating the client's window, and HTML texts and uploaded files from
 * reading the client's data. Own pages get one too, because their links may lead to other sites.
 */
const sandboxOf = (source: WebPageSource, isOwn?: boolean): string => {
  if ('html' in source) return 'allow-scripts';
  const origin = originOf(source.uri);
  // URLs without a host, such as "javascript:" and "blob:", would run with the client's own origin.
  const isElsewhere = /^https?:/.test(origin) && origin !== location.origin;
  const keepsOrigin = isOwn || isElsewhere ? ' allow-same-origin' : '';
  const ownFreedom = isOwn ? ' allow-modals allow-downloads allow-popups-to-escape-sandbox' : '';
  return `allow-scripts allow-forms allow-popups${keepsOrigin}${ownFreedom}`;
};

/** Defines the function by which pages send messages to the client, under the same name as on phones. */
const channel = (client: string) =>
  `window.ReactNativeWebView = { postMessage: function (text) { parent.postMessage(text, ${JSON.stringify(client)}); } };`;

/** The HTML text of an own page runs in a sandbox, so it receives scripts as messages, and only from the client. */
const textWithChannel = (html: string) =>
  `<script>${channel(location.origin)}
addEventListener('message', function (event) { if (event.source === parent) (0, eval)(event.data); });</script>${html}`;

const addScript = (page: Document, text: string) => {
  const script = page.createElement('script');
  script.textContent = text;
  page.head.append(script);
  script.remove();
};

/** Returns the window of an own page, or nothing if the frame shows a page of another origin. */
const ownWindow = (frame: HTMLIFrameElement | null, isOwn?: boolean): Window | undefined => {
  const inner = isOwn ? frame?.contentWindow : undefined;
  try {
    return inner?.location.origin === location.origin ? inner : undefined;
  } catch {
    // The browser does not reveal the address of other origins.
    return undefined;
  }
};

/** Shows a web page inside the client. */
export function WebPage(props: WebPageProps) {
  const { ref, source, label, isOwn, pageScript, onMessage, onStateChange, onError } = props;
  const frame = useRef<HTMLIFrameElement>(null);
  const [loads, setLoads] = useState(0);
  const shown = useLatest({ source, isOwn });
  const [{ inject, scripts }] = useState(() => {
    const putIn = (text: string, origin?: string) => {
      const { source: given, isOwn: takesScripts } = shown.current;
      if (!takesScripts) return;
      const page = ownWindow(frame.current, true);
      const target = origin ?? ('uri' in given ? originOf(given.uri) : '*');
      // A page may send messages before it has loaded, so each script defines the function for that again.
      const script = `${channel(location.origin)}\n${text}`;
      if (page && target === location.origin) addScript(page.document, script);
      // Pages of other hosts have to run the scripts themselves. The browser delivers the message only to this host.
      else if (!page && target !== location.origin) frame.current?.contentWindow?.postMessage(script, target);
    };
    return { inject: putIn, scripts: new ScriptQueue(putIn) };
  });

  useImperativeHandle(
    ref,
    () => ({
      run: (script, origin) => scripts.run(script, origin),
      reload: () => {
        scripts.setLoaded(false);
        const page = ownWindow(frame.current, shown.current.isOwn);
        // A new frame reloads without adding a step to the browser's history.
        if (page) page.location.reload();
        else setLoads((count) => count + 1);
      },
      goBack: () => {
        const history = ownWindow(frame.current, shown.current.isOwn)?.navigation;
        if (!history?.canGoBack) return false;
        history.back();
        return true;
      },
    }),
    [scripts],
  );

  useEffect(() => {
    if (!isOwn || !onMessage) return;
    const receive = ({ source: sender, data, origin }: MessageEvent<unknown>) => {
      if (sender !== frame.current?.contentWindow || typeof data !== 'string') return;
      onMessage({ data, origin: origin === 'null' ? '' : origin, knowsSender: true });
    };
    window.addEventListener('message', receive);
    return () => window.removeEventListener('message', receive);
  }, [isOwn, onMessage]);

  const report = () => {
    const page = ownWindow(frame.current, isOwn);
    const isHidden = isOwn && !page && 'uri' in source && originOf(source.uri) === location.origin;
    // If the server does not respond, the frame may show the browser's own error page, which would stay. Report that
    // instead. The request succeeds for files that the service worker delivers.
    if (isHidden) fetch(source.uri).catch(() => onError?.(t('暂无网络，请稍后重试')));
    if ('uri' in source) inject(pageScript ?? '', page ? location.origin : originOf(source.uri));
    scripts.setLoaded(true);
    onStateChange?.({
      loading: false,
      title: page?.document.title ?? '',
      canGoBack: page?.navigation?.canGoBack ?? false,
      origin: page ? location.origin : isHidden ? 'null' : '',
    });
  };

  return (
    <iframe
      key={loads}
      ref={frame}
      title={label}
      {...('uri' in source ? { src: source.uri } : { srcDoc: isOwn ? textWithChannel(source.html) : source.html })}
      sandbox={sandboxOf(source, isOwn)}
      allow={isOwn ? 'fullscreen; clipboard-write' : undefined}
      referrerPolicy="no-referrer"
      scrolling={props.settings?.scrollEnabled === false ? 'no' : undefined}
      style={{ flex: 1, width: '100%', border: 0 }}
      onLoad={report}
    />
  );
}
