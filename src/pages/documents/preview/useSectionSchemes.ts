import { type RefObject, useRef } from 'react';
import { logError } from '#/core/log';
import { callPage, readPageMessage } from '#/pages/common/preview/pageCalls';
import type { PreviewHandle } from '#/pages/common/preview/previewProps';
import type { WebPageMessage } from '#/platform/WebPage';
import { getSectionSchemes } from '#/services/documents';
import type { FileOptions } from './previewedFile';

/** Gives the viewer the kept sections of a model when it asks for them. It keeps the list that it was given once. */
export function useSectionSchemes(viewer: RefObject<PreviewHandle | null>, file: FileOptions) {
  const [opened, isSent] = [useRef(file), useRef(false)];
  const answer = (value: object) => callPage(viewer.current, 'getAutoSectionListCallback', value);
  const send = async () => {
    if (isSent.current) return answer({ state: 'inline' });
    const reply = await getSectionSchemes(opened.current);
    if (!reply) return;
    isSent.current = true;
    answer(reply);
  };
  return ({ data }: WebPageMessage): void => {
    if (readPageMessage(data)?.action === 'getAutoSectionList')
      send().catch((error) => logError('section schemes', error));
  };
}
