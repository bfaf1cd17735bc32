import type { WebPageSource } from '#/platform/window/WebPage';
import { modelPageUrl } from '#/services/previewAddresses';

/** The client's own page for models and drawings. Its texts and files come from the server, on phones too. */
export const getPreviewSource = (): WebPageSource => ({ uri: modelPageUrl() });

/** Lets that page, or the one in a package, show its file. With `touch` a touch places a point. */
export const getLoaderInjectedJS = (token: string, mode: 'online' | 'offline', touch = false): string =>
  `startViewer(${JSON.stringify({ token, mode, touch })});`;
