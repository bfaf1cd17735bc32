import { useEffect, useRef, useState } from 'react';
import { dayFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { type DocShare, generateStandardShareToken } from '#/services/documents';
import { toastServerMessage } from '#/transport/tellFailure';
import type { SharedFile } from './send';

interface ShareTerms {
  /** How many days the link is good for; none means for ever. */
  days?: number;
  hasPassword: boolean;
  mayDownload: boolean;
}

const make = ({ containerId, fileId, moduleCode = '', fileData }: SharedFile, terms: ShareTerms): Promise<DocShare> =>
  generateStandardShareToken(fileId, moduleCode, {
    encrypt: terms.hasPassword,
    // The whole last day counts.
    expireTime: terms.days ? dayFromToday(terms.days + 1).getTime() - 1 : '',
    file: { containerId, fileId, fileName: fileData.name, folder: !!fileData.folder },
    privilege: terms.mayDownload ? 'download' : '',
  });

const open: ShareTerms = { hasPassword: true, mayDownload: true };

/** A share under the user's terms. Each change makes another one, and only the newest can be handed on. */
export function useStandardShare(file: SharedFile) {
  const [terms, setTerms] = useState(open);
  const [share, setShare] = useState<DocShare>();
  const making = useRef<Promise<DocShare>>(undefined);
  /** What the server has agreed to last. */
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

  /** The share under the terms that the user sees. */
  const get = (): Promise<DocShare> => {
    const { share: last } = agreed.current;
    if (making.current) return making.current;
    return last ? Promise.resolve(last) : change(terms);
  };
  return { terms, share, change, get };
}
