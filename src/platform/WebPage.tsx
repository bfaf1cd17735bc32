import { useImperativeHandle, useRef, useState } from 'react';
import { WebView, type WebViewNavigation } from 'react-native-webview';
import { originOf, ScriptQueue, type WebPageProps } from './WebPageProps';

export type { WebPageHandle, WebPageMessage, WebPageProps, WebPageSource, WebPageState } from './WebPageProps';

/** A web page inside the client. */
export function WebPage({ ref, source, label, isOwn, onMessage, onStateChange, onProgress, onError }: WebPageProps) {
  const view = useRef<WebView>(null);
  const canGoBack = useRef(false);
  const origin = isOwn && 'uri' in source ? originOf(source.uri) : '';
  const target = useRef(origin);
  target.current = origin;
  const [scripts] = useState(
    () =>
      new ScriptQueue((script) => {
        if (!target.current) return;
        // The page may have changed since the client last heard of it, so the page itself checks where it is from.
        const isMeant = `location.protocol + '//' + location.host === ${JSON.stringify(target.current)}`;
        view.current?.injectJavaScript(`if (${isMeant}) { ${script}\n } true;`);
      }),
  );

  useImperativeHandle(
    ref,
    () => ({
      run: (script) => scripts.run(script),
      reload: () => view.current?.reload(),
      goBack: () => {
        if (canGoBack.current) view.current?.goBack();
        return canGoBack.current;
      },
    }),
    [scripts],
  );

  const report = ({ loading, title, canGoBack: hasPast }: WebViewNavigation) => {
    canGoBack.current = hasPast;
    scripts.setLoaded(!loading);
    onStateChange?.({ loading, title, canGoBack: hasPast });
  };

  return (
    <WebView
      ref={view}
      source={source}
      accessibilityLabel={label}
      originWhitelist={isOwn ? ['http://*', 'https://*', 'file://*'] : ['http://*', 'https://*']}
      bounces={false}
      setSupportMultipleWindows={false}
      onMessage={
        isOwn
          ? ({ nativeEvent }) => onMessage?.({ data: nativeEvent.data, origin: originOf(nativeEvent.url) })
          : undefined
      }
      onNavigationStateChange={report}
      onLoadProgress={({ nativeEvent }) => onProgress?.(nativeEvent.progress)}
      onError={({ nativeEvent }) => onError?.(nativeEvent.description)}
    />
  );
}
