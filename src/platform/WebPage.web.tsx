import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { originOf, ScriptQueue, type WebPageProps, type WebPageSource } from './WebPageProps';

export type { WebPageHandle, WebPageMessage, WebPageProps, WebPageSource, WebPageState } from './WebPageProps';

/** Pages that are not the client's own can neither read what it keeps nor lead its window elsewhere. */
const sandboxOf = (source: WebPageSource, isOwn?: boolean): string | undefined => {
  if ('html' in source) return 'allow-scripts';
  if (isOwn) return undefined;
  const isElsewhere = originOf(source.uri) !== location.origin;
  return `allow-scripts allow-forms allow-popups${isElsewhere ? ' allow-same-origin' : ''}`;
};

/** The window of an own page; nothing when the frame shows a page from elsewhere. */
const ownWindow = (frame: HTMLIFrameElement | null, isOwn?: boolean): Window | undefined => {
  const inner = isOwn ? frame?.contentWindow : undefined;
  try {
    return inner?.location.origin === location.origin ? inner : undefined;
  } catch {
    // The browser refuses to name the address of other origins.
    return undefined;
  }
};

/** A web page inside the client. */
export function WebPage({ ref, source, label, isOwn, onMessage, onStateChange }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [loads, setLoads] = useState(0);
  const own = useRef(isOwn);
  own.current = isOwn;
  const [scripts] = useState(
    () =>
      new ScriptQueue((text) => {
        const page = ownWindow(frame.current, own.current)?.document;
        if (!page) return;
        const script = page.createElement('script');
        script.textContent = text;
        page.head.append(script);
        script.remove();
      }),
  );

  useImperativeHandle(
    ref,
    () => ({
      run: (script) => scripts.run(script),
      reload: () => {
        scripts.setLoaded(false);
        const page = ownWindow(frame.current, own.current);
        // A new frame begins anew without leaving a step in the browser's history.
        if (page) page.location.reload();
        else setLoads((count) => count + 1);
      },
      goBack: () => {
        const history = ownWindow(frame.current, own.current)?.navigation;
        if (!history?.canGoBack) return false;
        history.back();
        return true;
      },
    }),
    [scripts],
  );

  useEffect(() => {
    if (!isOwn || !onMessage) return;
    const hear = ({ source: sender, data, origin }: MessageEvent<unknown>) => {
      if (sender === frame.current?.contentWindow && typeof data === 'string') onMessage({ data, origin });
    };
    window.addEventListener('message', hear);
    return () => window.removeEventListener('message', hear);
  }, [isOwn, onMessage]);

  const report = () => {
    const page = ownWindow(frame.current, isOwn);
    scripts.setLoaded(true);
    onStateChange?.({
      loading: false,
      title: page?.document.title ?? '',
      canGoBack: page?.navigation?.canGoBack ?? false,
    });
  };

  return (
    <iframe
      key={loads}
      ref={frame}
      title={label}
      {...('uri' in source ? { src: source.uri } : { srcDoc: source.html })}
      sandbox={sandboxOf(source, isOwn)}
      referrerPolicy="no-referrer"
      style={{ flex: 1, width: '100%', border: 0 }}
      onLoad={report}
    />
  );
}
