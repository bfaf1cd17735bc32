import { useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { clearData, type InterruptedForm, loadData } from '#/platform/interruptedForm';
import { ActionModal } from '#/widgets/ActionModal';
import { Toast } from '#/widgets/Toast';

/** What a page adds to its parameters when it keeps its form. */
export interface KeptParams {
  /** Names the form for the server, so that a bill that was stored without an answer is not made again. */
  submitKey?: string;
  /** Whose form it is: its choices belong to one person in one project. */
  owner?: string;
  isRecover?: boolean;
}

export const newSubmitKey = (): string => `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`;

const currentOwner = () => [storage.loadLastTenant(), storage.loadTenant(), storage.loadProject()].join('_');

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
 * Under what a page keeps its form; nothing until that is clear. A form that was interrupted earlier is offered first,
 * since the new one would take its place, and it only comes back into the page that it was taken from.
 */
export function useInterruptedForm<Params extends KeptParams>(
  navigation: Navigator,
  params: Params,
): (Params & { submitKey: string }) | undefined {
  const [kept, setKept] = useState<Params & { submitKey: string }>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked once for an opened page
  useEffect(() => {
    const owner = currentOwner();
    const begin = () => setKept({ ...params, isRecover: false, submitKey: newSubmitKey(), owner });
    const look = async () => {
      const form = await loadData();
      const { submitKey, owner: formOwner } = (form?.navigationData ?? {}) as KeptParams;
      if (params.isRecover && formOwner && formOwner !== owner) {
        Toast.info(t('未完成的单据属于其他用户或项目，请切换后再恢复'));
        storage.goBack(navigation);
      } else if (params.isRecover && submitKey && submitKey === params.submitKey) {
        setKept({ ...params, submitKey });
      } else if (form && !params.isRecover && (!formOwner || formOwner === owner)) {
        ask(form, navigation, begin);
      } else begin();
    };
    look().catch((error) => {
      logError('the unfinished form', error);
      begin();
    });
  }, []);
  return kept;
}
