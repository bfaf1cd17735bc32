import type { Ref } from 'react';
import type { PreviewHandle, PreviewProps } from '#/preview/load/previewProps';
import { PreviewComponent } from '#/preview/PreviewComponent';

interface Props extends Omit<PreviewProps, 'type' | 'fileId' | 'containerId'> {
  ref?: Ref<PreviewHandle>;
  objectId: string;
}

/** The preview of a file of which only the object id is known. */
export const AttachmentPreviewComponent = ({ objectId, ...props }: Props) => (
  <PreviewComponent {...props} type="doc" fileId={objectId} />
);
