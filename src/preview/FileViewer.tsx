import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { logError } from '#/core/log';
import { useLatest } from '#/platform/useLatest';
import type { WebPageMessage } from '#/platform/window/WebPage';
import { useNoSwipeBack } from '#/widgets/header/useNoSwipeBack';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import type { LoadedFile } from './load/loadedFile';
import type { PreviewHandle, PreviewProps } from './load/previewProps';
import { useLoadedFile } from './load/useLoadedFile';
import { ModelPannel, usePanelPlace } from './modelPanel';
import type { ModelParts } from './modelParts';
import { answerPage, type Touched } from './pageAnswers';
import { callPage, type PageHandle, readPageMessage } from './pageCalls';
import { ViewerShell } from './ViewerShell';
import { ViewerWebView } from './ViewerWebView';

/** How files of one kind are shown. */
export interface ViewerKind {
  load: (file: PreviewProps) => Promise<LoadedFile | undefined>;
  /** Said when the server has nothing to show. */
  missing?: string;
  /** The client's own page: it may speak, and the screen may turn with the device. */
  isOwn?: boolean;
  userAgent?: string;
  /** What a model offers beside its page. */
  partsOf?: (file: PreviewProps, loaded: LoadedFile) => ModelParts;
}

const addressOf = ({ source }: LoadedFile) => ('uri' in source ? source.uri : '');

/** Drawings and models are moved by a finger. */
function NoSwipeBack() {
  useNoSwipeBack();
  return null;
}

/** The panel beside a model goes with the page on which the model stands. */
function PanelPlace() {
  usePanelPlace();
  return null;
}

/** Shows a file in a page made for its kind. */
export function FileViewer({ kind, ref, ...props }: PreviewProps & { kind: ViewerKind }) {
  const view = useRef<PageHandle>(null);
  const [page] = useState<PageHandle>({ injectJavaScript: (script) => view.current?.injectJavaScript?.(script) });
  // The building that the user changed to, where the page around has not changed with him.
  const [place, setPlace] = useState<Parameters<NonNullable<PreviewHandle['reload']>>[0]>({});
  const file = { ...props, ...place };
  const { loaded, isFormer, again } = useLoadedFile(file, kind.load, kind.missing);
  useImperativeHandle(ref, () => ({ reload: setPlace, injectJavaScript: page.injectJavaScript }), [page]);

  const shown = useRef<{ loaded: LoadedFile; name: string; parts?: ModelParts; touched: Touched }>(undefined);
  const latest = useLatest({ file, kind });
  useEffect(() => {
    if (!loaded) return;
    const { file: now, kind: how } = latest.current;
    const before = shown.current;
    // The same page shows another file, or the same with a new token, without being built anew.
    const staysOpen = before && loaded.viewToken && addressOf(before.loaded) === addressOf(loaded);
    const name = [now.containerId, now.integrateId ?? now.fileId].join();
    const isSame = before?.name === name;
    // The trees of the former building would act on this one.
    if (before?.parts && !isSame) ModelPannel.hideModelPannel();
    const parts = isSame ? before.parts : how.partsOf?.(now, loaded);
    parts?.tree.setRefWebView(page);
    shown.current = { loaded, name, parts, touched: {} };
    if (staysOpen) callPage(page, 'reload', loaded.viewToken);
    now.onLoadFileMeta?.(loaded.fileMeta);
  }, [loaded, page]);

  if (!loaded) return <LoadingView />;
  const hear = (message: WebPageMessage) => {
    const said = readPageMessage(message.data);
    const { parts, touched = {} } = shown.current ?? {};
    try {
      if (said) answerPage({ file, page, parts, touched, again }, said);
    } catch (error) {
      logError('answer to the page of a viewer', error);
    }
    props.onMessage?.(message);
  };
  return (
    <ViewerShell supportServer={loaded.isLocal} supportOrientation={kind.isOwn}>
      {kind.isOwn && <NoSwipeBack />}
      {!!kind.partsOf && <PanelPlace />}
      <ViewerWebView
        key={addressOf(loaded)}
        ref={view}
        source={loaded.source}
        injectedJS={loaded.injectedJS}
        label={file.fileName || loaded.fileMeta?.fileName}
        isOwn={kind.isOwn}
        isWaiting={isFormer}
        userAgent={kind.userAgent}
        onMessage={kind.isOwn ? hear : undefined}
        onError={props.loadError}
      />
    </ViewerShell>
  );
}
