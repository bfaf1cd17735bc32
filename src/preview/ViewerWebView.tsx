import { type Ref, useCallback, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { receivesLogin } from '#/core/hosts';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { useLatest } from '#/platform/useLatest';
import {
  originOf,
  WebPage,
  type WebPageHandle,
  type WebPageMessage,
  type WebPageSource,
} from '#/platform/window/WebPage';
import { ForeignHostBar } from '#/widgets/header/ForeignHostBar';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import type { PageHandle } from './pageCalls';

interface Props {
  ref?: Ref<PageHandle>;
  source: WebPageSource;
  /** The file's name, for screen readers. */
  label?: string;
  /** True for the client's own page: it accepts scripts and may send messages. */
  isOwn?: boolean;
  /** Another file is being loaded. */
  isWaiting?: boolean;
  /** User agent for the page's requests. */
  userAgent?: string;
  /** Runs after each load of the page. The system may reload a page whose memory it has freed. */
  injectedJS?: string;
  onMessage?: (message: WebPageMessage) => void;
  onError?: (error: unknown) => void;
}

const refuseBlob = () => Toast.info(t('不支持直接下载 blob 数据'));

/** The web page in which a viewer shows its file. */
export function ViewerWebView({ ref, source, label, isOwn, isWaiting, userAgent, injectedJS, ...callbacks }: Props) {
  const { onMessage, onError } = callbacks;
  const page = useRef<WebPageHandle>(null);
  const [isLoaded, setLoaded] = useState(false);
  /**
   * Shows the host if a link leads to another one, so that its page cannot pass for the client. The first origin after
   * loading counts as the viewer's own. Browsers do not reveal where a link has led.
   */
  const [origins, setOrigins] = useState<{ first: string; now: string }>();
  useImperativeHandle(ref, () => ({ injectJavaScript: (script) => page.current?.run(script) }), []);
  const home = 'uri' in source ? originOf(source.uri) : '';
  const start = useLatest(injectedJS);
  const begin = useCallback(() => {
    if (start.current) page.current?.run(start.current);
  }, []);
  useEffect(begin, [begin]);
  return (
    <View style={styles.page}>
      {origins && origins.now !== origins.first && <ForeignHostBar address={origins.now} />}
      <WebPage
        ref={page}
        source={source}
        label={label || t('文档预览')}
        isOwn={isOwn}
        {...{ userAgent, ...EditionConfig.getUserAgent() }}
        onBlob={refuseBlob}
        // Only accept messages of the viewer's own origin, since a link may have led to a foreign page.
        onMessage={isOwn ? (message) => message.origin === home && onMessage?.(message) : undefined}
        onStateChange={({ loading, origin }) => {
          if (loading) return;
          setLoaded(true);
          setOrigins((before) => ({ first: before?.first || (receivesLogin(home) ? home : origin), now: origin }));
          begin();
        }}
        onError={onError}
      />
      {(!isLoaded || isWaiting) && (
        <View style={[StyleSheet.absoluteFill, styles.waiting]}>
          {/* The client's own page has a loading indicator of its own. */}
          {(!isOwn || isWaiting) && <LoadingView />}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  waiting: { backgroundColor: color.page },
});
