/*
 * Offers to open an attachment in another app, after downloading it if the device has no copy. A
 * search on mount decides whether the button opens or downloads. A download fetches a signed
 * address, stores the file under the object id and opens it at once. Each download has its own
 * abort controller, which both the cancel button and leaving the page use. In the web client there
 * is no search, and the browser saves the file.
 */
import { useEffect, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { DirManager } from '#/offline/DirManager';
import { isWebClient } from '#/platform/client';
import { exists } from '#/platform/storage/files';
import { download, stopDownload } from '#/platform/transfer';
import { getSignedURL } from '#/services/documents';
import { toastServerMessage } from '#/transport/showFailure';
import { keptFileAddress } from '#/transport/uploads';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { FileProgress } from '../transfers/TransferSummary';
import { DownloadOffer } from './DownloadOffer';
import { saveByBrowser } from './fetchFile';
import { openInOtherApp } from './openInOtherApp';

interface Props {
  objectId: string;
  name: string;
  isShown?: boolean;
}

/** Downloads an attachment that only other apps can open. Downloaded files stay on the device. */
export function AttachmentDownloadView({ objectId, name, isShown }: Props) {
  const [transfer, setTransfer] = useState<{ progress: number; total: number }>();
  /** Null if the file is not on this device. Undefined until that is known. */
  const [localPath, setLocalPath] = useState<string | null>();
  // A ref, so that the cleanup on unmount, which is set up only once, reaches the controller of
  // the latest download.
  const wish = useRef<AbortController>(undefined);
  // Slashes in a name would be read as directories, so `a/b.pdf` becomes `a_b.pdf`. The folder
  // named by object id keeps attachments with equal names apart.
  const path = `${new DirManager().getDownloadPath()}/${objectId}/${name.replace(/[\\/]/g, '_')}`;
  useEffect(() => {
    if (isWebClient()) return;
    const find = async () => ((await exists(path)) ? path : keptFileAddress(objectId));
    find().then(
      (found) => setLocalPath(found ?? null),
      (error) => {
        logError('looking for an attachment', error);
        setLocalPath(null);
      },
    );
  }, [path, objectId]);
  // If the user has left the page, don't open another app.
  useEffect(() => () => wish.current?.abort(), []);

  const fetchFile = async (signal: AbortSignal) => {
    if (isWebClient()) return saveByBrowser({ fileId: objectId, name });
    const url = await getSignedURL(null, objectId);
    if (!url) throw new Error('The server gives no address');
    // The user may have cancelled while the address was being fetched. An aborted signal sends no
    // further event, so the listener below would miss this and the download would run on.
    if (signal.aborted) return;
    const { id, done } = download({ url, path, onProgress: (progress, total) => setTransfer({ progress, total }) });
    signal.addEventListener('abort', () => stopDownload(id));
    await done;
    setLocalPath(path);
    openInOtherApp(path, name);
  };
  const start = () => {
    const stopper = new AbortController();
    wish.current = stopper;
    // Shows the progress row at once, before the address is known.
    setTransfer({ progress: 0, total: 0 });
    // A failure after cancelling shows no message. The progress row goes away in either case.
    fetchFile(stopper.signal)
      .catch((error) => stopper.signal.aborted || toastServerMessage(error, t('下载失败')))
      .finally(() => setTransfer(undefined));
  };
  // Without this, a file already on the device would briefly be offered for download. The web
  // client is excepted because nothing sets `localPath` there and loading would never end.
  if (!isWebClient() && localPath === undefined) return <LoadingView />;
  const action = localPath
    ? { text: t('打开文件'), onPress: () => openInOtherApp(localPath, name) }
    : { text: t('下载'), onPress: start };
  return (
    <DownloadOffer {...{ name, isShown }} isHere={!!localPath} action={action}>
      {transfer && (
        <FileProgress {...transfer} name={name} state={t('下载中')} onCancel={() => wish.current?.abort()} />
      )}
    </DownloadOffer>
  );
}
