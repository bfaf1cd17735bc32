import { useEffect, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import type { PreviewProps } from '../PreviewComponent';

/** The address under which a file is seen. That there is none is told to the page around the viewer. */
export function useAddress(
  { containerId, fileId, fileName, loadError }: PreviewProps,
  load: (file: {
    containerId?: PreviewProps['containerId'];
    fileId?: PreviewProps['fileId'];
    name?: string;
  }) => Promise<string | undefined>,
): string | undefined {
  const [address, setAddress] = useState<string>();
  const latest = useRef({ loadError, load });
  latest.current = { loadError, load };
  useEffect(() => {
    let isShown = true;
    const fail = (error: unknown) => isShown && latest.current.loadError?.(error);
    latest.current.load({ containerId, fileId, name: fileName }).then((found) => {
      if (!found) fail(new Error(t('加载文件失败')));
      else if (isShown) setAddress(found);
    }, fail);
    return () => {
      isShown = false;
    };
  }, [containerId, fileId, fileName]);
  return address;
}
