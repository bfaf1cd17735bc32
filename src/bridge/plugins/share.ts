/*
 * Hands a page's link to the `shareWX` slot, and throws a failure on after its toast so that the
 * action still fails.
 */
import { t } from '#/core/i18n';
import { Toast } from '#/widgets/overlay/Toast';
import { type Plugin, silent } from '../action';
import { refuseUnfinished } from '../refusal';
import { bridgeSlots } from '../slots';

interface LinkCard {
  url: string;
  text?: string;
  title?: string;
  icon?: string;
}

/** The page's method takes no callback function, so show errors to the user. */
const shareWX = async ({ url, title = '', text = '', icon }: LinkCard): Promise<void> => {
  try {
    // The slot takes the title before the text, while `share` lists the text first.
    await (bridgeSlots.shareWX ?? refuseUnfinished)(url, title, text, icon);
  } catch (error) {
    Toast.info(error instanceof Error ? t(error.message) : t('分享失败'));
    throw error;
  }
};

export const share: Plugin = { shareWX: silent(shareWX, 'url', 'text', 'title', 'icon') };
