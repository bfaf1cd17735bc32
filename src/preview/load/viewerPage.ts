import { inLanguage } from '#/core/i18n';
import type { WebPageSource } from '#/platform/window/WebPage';
import { modelPageUrl } from '#/services/documents/previewAddresses';

/** The client's own page for models and drawings, from the server or from a package on the device. */
export const getPreviewSource = (address = modelPageUrl()): WebPageSource => ({ uri: inLanguage(address) });

/** The script that makes this page show its file. With `touch`, a tap places a point. */
export const getLoaderInjectedJS = (token: string, mode: 'online' | 'offline', touch = false): string =>
  `startViewer(${JSON.stringify({ token, mode, touch })});`;
