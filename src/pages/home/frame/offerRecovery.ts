/*
 * Asks whether to resume or discard a form that was kept when the client ended. Discarding clears
 * the kept data, while resuming opens the form's page again with its old parameters. Without
 * navigation data there is nothing to reopen, so no question appears.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import type { MenuNavigation } from '#/pages/common/menu';
import { clearData, type InterruptedForm, loadData } from '#/platform/interruptedForm';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import { ActionModal } from '#/widgets/ActionModal';

const reopen = ({ pageData, navigationData }: InterruptedForm, navigation: MenuNavigation): void => {
  // The flag comes last, so that kept parameters can't override it.
  const params = { ...navigationData, isRecover: true };
  const name = pageData?.name;
  if (name && name !== 'ThirdPage') {
    storage.pushNext(navigation, name, params);
    return;
  }
  // Forms without a page name, and those of ThirdPage, are opened like a notification. A type
  // among the parameters replaces the name, as they are spread after it.
  const linkObject = { mobile: { type: name, ...params } };
  void MessageOpener.openMessage(navigation, { messageType: 'NOTIFICATION', linkObject });
};

/** Offers to go on with a form that was open when the client ended. Leaving the question keeps the form. */
export const offerRecovery = async (navigation: MenuNavigation): Promise<void> => {
  const form = await loadData();
  if (!form?.navigationData) return;
  const { style_confirm, style_normal } = ActionModal.buttonStyles();
  ActionModal.alert(t('恢复提示'), t('存在未完成的单据，请选择恢复或者废弃，废弃后上次的填报数据将丢失！'), [
    { text: t('废弃'), style: style_confirm, onPress: () => void clearData() },
    {
      text: t('恢复'),
      style: [style_normal, { color: AppTheme.btnPrimaryColor }],
      onPress: () => reopen(form, navigation),
    },
  ]);
};
