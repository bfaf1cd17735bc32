import { useImperativeHandle, useRef, useState } from 'react';
import { Platform } from 'react-native';
import { WebView, type WebViewNavigation } from 'react-native-webview';
import { originOf, ScriptQueue, type WebPageProps } from './WebPageProps';

export {
  pageSettings,
  type WebPageHandle,
  type WebPageMessage,
  type WebPageProps,
  type WebPageSettings,
  type WebPageSource,
  type WebPageState,
} from './WebPageProps';

/** A web page inside the client. */
export function WebPage(props: WebPageProps) {
  const { ref, source, label, isOwn, pageScript, onMessage, onStateChange, onProgress, onBlob, onError } = props;
  const view = useRef<WebView>(null);
  const canGoBack = useRef(false);
  const own = useRef('');
  // Page texts stand at no address.
  own.current = isOwn ? ('uri' in source ? originOf(source.uri) : 'about://') : '';
  const [scripts] = useState(
    () =>
      new ScriptQueue((script, origin = own.current) => {
        if (!own.current) return;
        // The page may have changed since the client last heard of it, so the page itself checks where it is from.
        const isMeant = `location.protocol + '//' + location.host === ${JSON.stringify(origin)}`;
        view.current?.injectJavaScript(`if (${isMeant}) { ${script}\n } true;`);
      }),
  );

  useImperativeHandle(
    ref,
    () => ({
      run: (script, origin) => scripts.run(script, origin),
      reload: () => view.current?.reload(),
      goBack: () => {
        if (canGoBack.current) view.current?.goBack();
        return canGoBack.current;
      },
    }),
    [scripts],
  );

  const report = ({ loading, title, url, canGoBack: hasPast }: WebViewNavigation) => {
    canGoBack.current = hasPast;
    scripts.setLoaded(!loading);
    onStateChange?.({ loading, title, canGoBack: hasPast, origin: originOf(url) });
  };
  const script = isOwn && pageScript ? `${pageScript}\ntrue;` : undefined;

  return (
    <WebView
      ref={view}
      source={source}
      accessibilityLabel={label}
      // Also the client's own pages come from a server, so that no page ever stands among the files of the device.
      originWhitelist={['http://*', 'https://*', 'blob:*']}
      onShouldStartLoadWithRequest={({ url }) => {
        const isBlob = url.startsWith('blob:');
        if (isBlob) onBlob?.();
        return !isBlob;
      }}
      userAgent={props.userAgent}
      bounces={false}
      allowsInlineMediaPlayback
      keyboardDisplayRequiresUserAction={false}
      {...props.settings}
      setSupportMultipleWindows={false}
      injectedJavaScriptBeforeContentLoaded={script}
      // Older systems know no moment before the page's own scripts.
      injectedJavaScript={script}
      onMessage={
        isOwn
          ? ({ nativeEvent }) => {
              // A page that speaks can also hear, however long its pictures take.
              scripts.setLoaded(true);
              const { data, url } = nativeEvent;
              const origin = originOf(url);
              // Android gives a bare origin where it knows the sender, and else the address of the page.
              onMessage?.({ data, origin, knowsSender: Platform.OS === 'ios' || url === origin });
            }
          : undefined
      }
      onNavigationStateChange={report}
      onLoadProgress={({ nativeEvent }) => onProgress?.(nativeEvent.progress)}
      onError={({ nativeEvent }) => onError?.(nativeEvent.description)}
    />
  );
}
