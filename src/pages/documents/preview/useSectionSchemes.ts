import { type RefObject, useRef } from 'react';
import { logError } from '#/core/log';
import type { PreviewHandle } from '#/pages/common/preview/PreviewComponent';
import type { WebPageMessage } from '#/platform/WebPage';
import { getSectionSchemes } from '#/services/documents';
import type { FileOptions } from './previewedFile';

const actionIn = (text: string): unknown => {
  try {
    return Object(JSON.parse(text)).action;
  } catch {
    // Other pages send what they like.
    return undefined;
  }
};

/** Gives the viewer the kept sections of a model when it asks for them. It keeps the list that it was given once. */
export function useSectionSchemes(viewer: RefObject<PreviewHandle | null>, file: FileOptions) {
  const [opened, isSent] = [useRef(file), useRef(false)];
  const answer = (value: unknown) =>
    viewer.current?.injectJavaScript?.(
      `AppJSBridge.getAutoSectionListCallback(${JSON.stringify(JSON.stringify(value))})`,
    );
  const send = async () => {
    if (isSent.current) return answer({ state: 'inline' });
    const reply = await getSectionSchemes(opened.current);
    if (!reply) return;
    isSent.current = true;
    answer(reply);
  };
  return ({ data }: WebPageMessage): void => {
    if (actionIn(data) === 'getAutoSectionList') send().catch((error) => logError('section schemes', error));
  };
}
