import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { color } from '#/core/tokens';
import { originOf, WebPage, type WebPageHandle } from '#/platform/window/WebPage';
import { readPageMessage } from '#/preview/pageCalls';
import { FailedView } from '#/widgets/lists/FailedView';
import { LoadingView } from '#/widgets/overlay/LoadingView';

interface Props {
  source: { uri: string };
  /** The name for screen readers. */
  label: string;
  /** Runs once the page has loaded. */
  start: string;
  /** Scripts that pass the data to the page, one for each thing that it shows. */
  calls: Record<string, string>;
  /** Handlers for the requests of the page, by name. If a handler returns a text, it runs as a script in the page. */
  handlers?: Record<string, (data: never) => unknown>;
  /** Called instead of showing an error, for pages that the user could not leave from there. */
  onError?: () => void;
}

const bridge = 'window.StatisticsJsBridge';

/**
 * Writes a call of a function that the page may lack. Arguments are JSON, so that the name of a firm never runs as a
 * script.
 */
export const callOf = (name: string, json: string): string => `if (${bridge}) ${bridge}.${name}(${json});`;

/** A web page of the client's own that draws charts. */
export function PageOfCharts({ source, label, start, calls, handlers = {}, onError }: Props) {
  const page = useRef<WebPageHandle>(null);
  const [loads, setLoads] = useState(0);
  const [error, setError] = useState<string>();

  const sentCalls = useRef<Record<string, string>>({});
  useEffect(() => {
    if (!loads) return;
    for (const [name, call] of Object.entries(calls)) if (sentCalls.current[name] !== call) page.current?.run(call);
    sentCalls.current = calls;
  });

  if (error !== undefined) return <FailedView error={error} onRetry={() => setError(undefined)} />;
  return (
    <View style={styles.page}>
      <WebPage
        ref={page}
        source={source}
        label={label}
        isOwn
        pageScript={start}
        onStateChange={({ loading }) => {
          if (loading) return;
          // The system may have discarded the page's data, so send everything again.
          sentCalls.current = {};
          setLoads((count) => count + 1);
        }}
        onMessage={async ({ data, origin }) => {
          const message = origin === originOf(source.uri) ? readPageMessage(data) : undefined;
          const call = message && (await handlers[message.action]?.(message.data as never));
          if (typeof call === 'string') page.current?.run(call);
        }}
        onError={(reason) => {
          setLoads(0);
          if (onError) onError();
          else setError(reason);
        }}
      />
      {!loads && (
        <View style={[StyleSheet.absoluteFill, styles.page]}>
          <LoadingView />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
