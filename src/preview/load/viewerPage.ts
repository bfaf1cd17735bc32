import { inLanguage } from '#/core/i18n';
import type { WebPageSource } from '#/platform/window/WebPage';
import { modelPageUrl } from '#/services/documents/previewAddresses';

/** The client's own page for models and drawings: the one that the server has, or that of a package on the device. */
export const getPreviewSource = (address = modelPageUrl()): WebPageSource => ({ uri: inLanguage(address) });

/** Lets that page, or the one in a package, show its file. With `touch` a touch places a point. */
export const getLoaderInjectedJS = (token: string, mode: 'online' | 'offline', touch = false): string =>
  `startViewer(${JSON.stringify({ token, mode, touch })});`;
