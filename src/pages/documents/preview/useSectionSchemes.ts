import { type RefObject, useRef } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { WebPageMessage } from '#/platform/window/WebPage';
import type { PreviewHandle } from '#/preview/load/previewProps';
import { callPage, readPageMessage } from '#/preview/pageCalls';
import { getSectionSchemes } from '#/services/documents';
import type { FileOptions } from './previewedFile';

/** Sends the stored sections of a model when the viewer requests them. The viewer keeps the last list that it got. */
export function useSectionSchemes(viewer: RefObject<PreviewHandle | null>, file: FileOptions) {
  // Each building of an integrated model has its own sections.
  const model = file.integrateId ? file.sourceId : file.fileId;
  // Null means that nothing was requested yet; undefined is a valid value, since the building may be unknown.
  const [asked, sent] = [useRef<Id | null | undefined>(null), useRef<Id | null | undefined>(null)];
  const answer = (value: object) => callPage(viewer.current, 'getAutoSectionListCallback', value);
  const send = async () => {
    asked.current = model;
    if (sent.current === model) return answer({ state: 'inline' });
    const reply = await getSectionSchemes(file);
    if (!reply || asked.current !== model) return;
    sent.current = model;
    answer(reply);
  };
  return ({ data }: WebPageMessage): void => {
    if (readPageMessage(data)?.action === 'getAutoSectionList')
      send().catch((error) => logError('section schemes', error));
  };
}
