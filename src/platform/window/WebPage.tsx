import { useImperativeHandle, useRef, useState } from 'react';
import { Platform } from 'react-native';
import { WebView, type WebViewNavigation } from 'react-native-webview';
import { t } from '#/core/i18n';
import { originOf, ScriptQueue, type WebPageProps } from './WebPageProps';

export * from './WebPageProps';

/** Milliseconds. A page that crashes twice within this time is not restarted, because it would keep crashing. */
const SOON = 60_000;

/**
 * On Android, a file input with "capture" never returns a video, nor a photo if the camera permission is refused.
 * Without the attribute, the user chooses between camera and files.
 */
const chooseFreely =
  Platform.OS === 'android'
    ? "document.addEventListener('click', function (event) { if (event.target.type === 'file') event.target.removeAttribute('capture'); }, true);"
    : '';

/** Shows a web page inside the client. */
export function WebPage(props: WebPageProps) {
  const { ref, source, label, isOwn, pageScript, onMessage, onStateChange, onProgress, onBlob, onError } = props;
  const view = useRef<WebView>(null);
  const canGoBack = useRef(false);
  const own = useRef('');
  // A page from HTML text has no URL.
  own.current = isOwn ? ('uri' in source ? originOf(source.uri) : 'about://') : '';
  const [scripts] = useState(
    () =>
      new ScriptQueue((script, origin = own.current) => {
        if (!own.current) return;
        // The view may have loaded another page since, so the script checks the page's origin itself. A sandboxed file
        // has the same address as pages of its server, but the origin "null".
        const isAt = `location.protocol + '//' + location.host === ${JSON.stringify(origin)}`;
        const isMeant = origin.startsWith('http') ? `${isAt} && window.origin !== 'null'` : isAt;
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

  const [lives, setLives] = useState(0);
  const lastEnd = useRef(0);
  // The system ends pages that need much memory, most often while the client is in the background.
  const beginAnew = () => {
    const isRepeated = Date.now() - lastEnd.current < SOON;
    lastEnd.current = Date.now();
    scripts.setLoaded(false);
    canGoBack.current = false;
    if (isRepeated && onError) onError(t('网页已停止运行'));
    else setLives((count) => count + 1);
  };

  const report = ({ loading, title, url, canGoBack: hasPast }: WebViewNavigation) => {
    canGoBack.current = hasPast;
    scripts.setLoaded(!loading);
    onStateChange?.({ loading, title, canGoBack: hasPast, origin: originOf(url) });
  };
  const script = `${chooseFreely}\n${(isOwn && pageScript) || ''}\ntrue;`;

  return (
    <WebView
      key={lives}
      ref={view}
      source={source}
      accessibilityLabel={label}
      // No "file:" URLs. The client's own pages come from a local server, so no page can access the device's files.
      originWhitelist={['http://*', 'https://*', 'blob:*', 'about:srcdoc']}
      onShouldStartLoadWithRequest={({ url }) => {
        const isBlob = url.startsWith('blob:');
        if (isBlob) onBlob?.();
        return !isBlob;
      }}
      userAgent={props.userAgent}
      bounces={false}
      allowsInlineMediaPlayback
      downloadingMessage={t('正在下载')}
      lackPermissionToDownloadMessage={t('无法访问您的本地存储，您允许后才可以使用本功能。')}
      onFileDownload={({ nativeEvent }) => props.onDownload?.(nativeEvent.downloadUrl)}
      keyboardDisplayRequiresUserAction={false}
      {...props.settings}
      setSupportMultipleWindows={false}
      injectedJavaScriptBeforeContentLoaded={script}
      // Older systems do not support scripts before the page's own, so run it again afterwards.
      injectedJavaScript={script}
      onMessage={
        isOwn
          ? ({ nativeEvent }) => {
              // A page that sends messages can also run scripts, even if its images are still loading.
              scripts.setLoaded(true);
              const { data, url } = nativeEvent;
              const origin = originOf(url);
              // Android returns a bare origin if it knows the sender, otherwise the URL of the page.
              onMessage?.({ data, origin, knowsSender: Platform.OS === 'ios' || url === origin });
            }
          : undefined
      }
      onNavigationStateChange={report}
      onContentProcessDidTerminate={beginAnew}
      onRenderProcessGone={beginAnew}
      onLoadProgress={({ nativeEvent }) => onProgress?.(nativeEvent.progress)}
      onError={({ nativeEvent }) => onError?.(nativeEvent.description)}
    />
  );
}
