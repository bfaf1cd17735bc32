/*
 * Opens a sheet from the bottom with one of two panels, chosen by the module's settings. The panel
 * hands back the chosen way together with the promise of a link, and `onPick` sends the link,
 * closes the sheet and reports failures.
 */
import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { prepareSharing, type ShareWay } from '#/platform/share';
import { Unavailable } from '#/platform/unavailable';
import type { DocShare } from '#/services/documents';
import { toastServerMessage } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';
import { popupHost } from '#/widgets/sheets/popupHost';
import { SheetFrame } from '#/widgets/sheets/SheetFrame';
import { ShareLinkPanel } from './ShareLinkPanel';
import { ShareSettingsPanel } from './ShareSettingsPanel';
import { type SharedFile, sendShare, shareSettings, shareWX } from './send';

const host = popupHost({ position: 'bottom', closeOnResize: true }, (view) => <SheetFrame>{view}</SheetFrame>);

/** Creates links to files for other people and sends them. */
export const ShareManager = {
  share(file: SharedFile): void {
    prepareSharing(BASE_CONFIG.QQ_SHARE_SCRIPTS);
    /** Waits until the server has created the link. */
    const onPick = async (way: ShareWay, making: Promise<DocShare>) => {
      try {
        // Sending gets the promise itself and doesn't wait for the sheet. The sheet closes once
        // the link exists, even if sending is still going on, and stays open if the link can't be
        // created.
        await Promise.all([sendShare(way, making, file.moduleCode), making.then(() => host.close())]);
      } catch (error) {
        logError('sharing', error);
        // The message of `Unavailable` is shown as it is; other errors get a fallback text.
        if (error instanceof Unavailable) Toast.info(error.message, 2);
        else toastServerMessage(error, t('分享链接生成失败'));
      }
    };
    const Panel = shareSettings(file.moduleCode).showStandardShare ? ShareSettingsPanel : ShareLinkPanel;
    host.show(<Panel file={file} onPick={onPick} onClose={host.close} />, t('分享'));
  },

  shareWX,
};
