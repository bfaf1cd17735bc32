import { t } from '#/core/i18n';
import { Toast } from '#/widgets/Toast';
import { notYet, type Plugin, silent } from '../action';
import { bridgeSlots } from '../slots';

interface LinkCard {
  url: string;
  text?: string;
  title?: string;
  icon?: string;
}

export const share: Plugin = {
  shareWX: silent<LinkCard>(
    ({ url, title = '', text = '', icon = '' }) => {
      if (bridgeSlots.shareWX) return bridgeSlots.shareWX(url, title, text, icon);
      Toast.info(t('功能开发中'));
      notYet();
    },
    'url',
    'text',
    'title',
    'icon',
  ),
};
