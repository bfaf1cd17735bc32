import { useEffect, useRef, useState } from 'react';
import { dayFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { type DocShare, generateStandardShareToken } from '#/services/documents';
import { toastServerMessage } from '#/transport/showFailure';
import type { SharedFile } from './send';

interface ShareTerms {
  /** The number of days for which the link is valid. Without it, the link never expires. */
  days?: number;
  hasPassword: boolean;
  mayDownload: boolean;
}

const make = ({ containerId, fileId, moduleCode = '', fileData }: SharedFile, terms: ShareTerms): Promise<DocShare> =>
  generateStandardShareToken(fileId, moduleCode, {
    encrypt: terms.hasPassword,
    // The link is valid until the end of the last day.
    expireTime: terms.days ? dayFromToday(terms.days + 1).getTime() - 1 : '',
    file: { containerId, fileId, fileName: fileData.name, folder: !!fileData.folder },
    privilege: terms.mayDownload ? 'download' : '',
  });

const open: ShareTerms = { hasPassword: true, mayDownload: true };

/** A share with the user's settings. Each change creates a new share, and only the newest one can be sent. */
export function useStandardShare(file: SharedFile) {
  const [terms, setTerms] = useState(open);
  const [share, setShare] = useState<DocShare>();
  const making = useRef<Promise<DocShare>>(undefined);
  /** The last settings that the server has accepted. */
  const agreed = useRef<{ terms: ShareTerms; share?: DocShare }>({ terms: open });

  const change = (next: ShareTerms): Promise<DocShare> => {
    setTerms(next);
    setShare(undefined);
    const request = make(file, next);
    making.current = request;
    request.then(
      (made) => {
        if (making.current !== request) return;
        agreed.current = { terms: next, share: made };
        setShare(made);
      },
      (error: unknown) => {
        if (making.current !== request) return;
        making.current = undefined;
        setTerms(agreed.current.terms);
        setShare(agreed.current.share);
        toastServerMessage(error, t('分享链接生成失败'));
      },
    );
    return request;
  };

  const latest = useRef(change);
  useEffect(() => {
    const { current: begin } = latest;
    begin(open);
    return () => {
      making.current = undefined;
    };
  }, []);

  /** Returns the share for the settings that are shown. */
  const get = (): Promise<DocShare> => {
    const { share: last } = agreed.current;
    if (making.current) return making.current;
    return last ? Promise.resolve(last) : change(terms);
  };
  return { terms, share, change, get };
}
