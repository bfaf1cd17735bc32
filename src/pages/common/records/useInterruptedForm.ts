import { useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { clearData, type InterruptedForm, loadData } from '#/platform/interruptedForm';
import { ActionModal } from '#/widgets/ActionModal';

const ask = ({ pageData, navigationData }: InterruptedForm, navigation: Navigator, goOn: () => void) => {
  const { style_confirm, style_normal } = ActionModal.buttonStyles();
  const discard = () => {
    clearData()
      .catch((error) => logError('the unfinished form', error))
      .finally(goOn);
  };
  const restore = () => storage.replaceNext(navigation, pageData.name, { ...navigationData, isRecover: true });
  ActionModal.alert(t('恢复提示'), t('存在未完成的单据，请选择恢复或者废弃，废弃后上次的填报数据将丢失！'), [
    { text: t('废弃'), style: style_confirm, onPress: discard },
    { text: t('恢复'), style: [style_normal, { color: AppTheme.btnPrimaryColor }], onPress: restore },
  ]);
};

/**
 * Whether a page may begin its form. One that was interrupted earlier is offered first, since the new one would take its
 * place; a page that was opened to bring it back does not ask again.
 */
export function useInterruptedForm(navigation: Navigator, isRecover?: boolean): boolean {
  const [mayBegin, setMayBegin] = useState(Boolean(isRecover));
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked once for an opened page
  useEffect(() => {
    if (isRecover) return;
    const begin = () => setMayBegin(true);
    loadData().then(
      (form) => (form ? ask(form, navigation, begin) : begin()),
      (error) => {
        logError('the unfinished form', error);
        begin();
      },
    );
  }, []);
  return mayBegin;
}
