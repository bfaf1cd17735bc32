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

/** How a type of file is loaded and shown. */
export interface ViewerKind {
  load: (file: PreviewProps) => Promise<LoadedFile | undefined>;
  /** Message if the server has nothing to show. */
  missing?: string;
  /** True for the client's own page: it may send messages, and the screen may turn with the device. */
  isOwn?: boolean;
  userAgent?: string;
  /** Trees, attributes and drawings of a model, shown beside its page. */
  partsOf?: (file: PreviewProps, loaded: LoadedFile) => ModelParts;
}

const addressOf = ({ source }: LoadedFile) => ('uri' in source ? source.uri : '');

/** No swipe to go back, since the user moves drawings and models with one finger. */
function NoSwipeBack() {
  useNoSwipeBack();
  return null;
}

/** Closes the panel beside a model when the user leaves the model's page. */
function PanelPlace() {
  usePanelPlace();
  return null;
}

/** Shows a file on a web page made for its type. */
export function FileViewer({ kind, ref, ...props }: PreviewProps & { kind: ViewerKind }) {
  const view = useRef<PageHandle>(null);
  const [page] = useState<PageHandle>({ injectJavaScript: (script) => view.current?.injectJavaScript?.(script) });
  // The building that the user has switched to. It takes precedence over the props, which do not change with it.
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
    // The page can load another file, or the same one with a new token, without being reloaded.
    const staysOpen = before && loaded.viewToken && addressOf(before.loaded) === addressOf(loaded);
    const name = [now.containerId, now.integrateId ?? now.fileId].join();
    const isSame = before?.name === name;
    // Close the panel: its trees belong to the previous building, but would act on this one.
    if (before?.parts && !isSame) ModelPannel.hideModelPannel();
    const parts = isSame ? before.parts : how.partsOf?.(now, loaded);
    parts?.tree.setRefWebView(page);
    shown.current = { loaded, name, parts, touched: {} };
    if (staysOpen) callPage(page, 'reload', loaded.viewToken);
    now.onLoadFileMeta?.(loaded.fileMeta);
  }, [loaded, page]);

  if (!loaded) return <LoadingView />;
  const receive = (message: WebPageMessage) => {
    const call = readPageMessage(message.data);
    const { parts, touched = {} } = shown.current ?? {};
    try {
      if (call) answerPage({ file, page, parts, touched, again }, call);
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
        onMessage={kind.isOwn ? receive : undefined}
        onError={props.loadError}
      />
    </ViewerShell>
  );
}
