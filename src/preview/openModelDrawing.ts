import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import type { PreviewProps } from './load/previewProps';

/** Opens a drawing generated from a model. Without a token, the drawing comes from the model's package. */
export const openModelDrawing = (
  navigation: MaybeNavigator,
  viewToken: string | undefined,
  name: string,
  viewId: Id,
  fileId: Id = '',
  offlineUrl?: string,
  pageName?: PageName,
  renewToken?: PreviewProps['renewToken'],
): void => {
  if (pageName) storage.pushNext(navigation, pageName, { viewToken, name, viewId, fileId, offlineUrl, renewToken });
};
