import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import type { WebPageMessage } from '#/platform/WebPage';
import { LoadingView } from '#/widgets/LoadingView';
import type { LoadedFile } from './load/loadedFile';
import { useLoadedFile } from './load/useLoadedFile';
import { answerPage, type Selection } from './pageAnswers';
import { callPage, type PageHandle, readPageMessage } from './pageCalls';
import type { PreviewHandle, PreviewProps } from './previewProps';
import { ViewerShell } from './ViewerShell';
import { ViewerWebView } from './ViewerWebView';

/** How files of one kind are shown. */
export interface ViewerKind {
  load: (file: PreviewProps) => Promise<LoadedFile | undefined>;
  /** Said when the server has nothing to show. */
  missing?: string;
  /** The client's own page: it may speak, and the screen may turn with the device. */
  isOwn?: boolean;
}

const addressOf = ({ source }: LoadedFile) => ('uri' in source ? source.uri : '');

/** Shows a file in a page made for its kind. */
export function FileViewer({ kind, ref, ...props }: PreviewProps & { kind: ViewerKind }) {
  const page = useRef<PageHandle>(null);
  // The building that the user changed to, where the page around has not changed with him.
  const [place, setPlace] = useState<Parameters<NonNullable<PreviewHandle['reload']>>[0]>({});
  const file = { ...props, ...place };
  const { loaded, again } = useLoadedFile(file, kind.load, kind.missing);
  const selection = useRef<Selection>({});

  useImperativeHandle(
    ref,
    () => ({ reload: setPlace, injectJavaScript: (script) => page.current?.injectJavaScript?.(script) }),
    [],
  );

  const shown = useRef<LoadedFile>(undefined);
  const { onLoadFileMeta } = props;
  const tellMeta = useRef(onLoadFileMeta);
  tellMeta.current = onLoadFileMeta;
  useEffect(() => {
    if (!loaded) return;
    const before = shown.current;
    shown.current = loaded;
    selection.current = {};
    // The same page shows another file without being built anew.
    if (before && loaded.viewToken && addressOf(before) === addressOf(loaded)) {
      callPage(page.current, 'reload', loaded.viewToken);
    }
    tellMeta.current?.(loaded.fileMeta);
  }, [loaded]);

  if (!loaded) return <LoadingView />;
  const hear = (message: WebPageMessage) => {
    const said = readPageMessage(message.data);
    if (said) {
      const isDrawing = file.type === 'drawing' || file.type === 'relevant_drawing';
      answerPage({ file, page: page.current, selection: selection.current, isDrawing, again }, said);
    }
    props.onMessage?.(message);
  };
  const view = (
    <ViewerWebView
      key={addressOf(loaded)}
      ref={page}
      source={loaded.source}
      injectedJS={loaded.injectedJS}
      label={file.fileName}
      isOwn={kind.isOwn}
      onMessage={kind.isOwn ? hear : undefined}
      onError={props.loadError}
    />
  );
  return (
    <ViewerShell supportServer={loaded.isLocal} supportOrientation={kind.isOwn}>
      {view}
    </ViewerShell>
  );
}
