import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { namedPage } from '#/core/pages';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { expectLostPhotos } from '#/media/files/lostPhotos';
import { clearData, formKey, type InterruptedForm, lastInterrupted } from '#/platform/storage/interruptedForm';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import { waitForRights } from '#/rights/messages/openPage';
import { prepareProject } from '#/rights/prepareProject';
import { ActionModal } from '#/widgets/dialogs/ActionModal';

const note = (error: unknown) => logError('the unfinished form', error);

const reopen = async (
  { pageData, navigationData }: InterruptedForm,
  navigation: Navigator,
  open: 'pushNext' | 'replaceNext',
  isOwners: () => boolean,
) => {
  const params = { ...navigationData, isRecover: true };
  const name = pageData?.name;
  if (name && name !== 'ThirdPage') {
    await waitForRights(name);
    if (isOwners()) storage[open](navigation, namedPage(name), params);
    return;
  }
  // A web page keeps its own parameters and looks for `isRecover` among them.
  const { source, params: own } = (navigationData ?? {}) as { source?: { uri?: string }; params?: object };
  const linkObject = { mobile: { type: name, url: source?.uri, ...params, params: { ...own, isRecover: true } } };
  void MessageOpener.openMessage(navigation, { messageType: 'NOTIFICATION', linkObject });
};

/** Closes pages that a message of another project has opened above the home page. */
const closeMessagePages = (navigation: Navigator) => {
  if (!storage.tempConfig) return;
  storage.resetTempProjectInfo();
  navigation.dispatch({ type: 'POP_TO_TOP' });
  void prepareProject();
};

/**
 * Offers to restore a form that was open when the client ended. Closing the question keeps the form. Only the form's
 * owner is asked, and only in the project to which it belongs.
 */
export const offerInterruptedForm = async (
  navigation: Navigator,
  open: 'pushNext' | 'replaceNext' = 'pushNext',
): Promise<void> => {
  const owner = formKey.current();
  const isOwners = () => storage.isLogin() && formKey.current() === owner;
  const form = await lastInterrupted();
  if (!form?.navigationData || !isOwners()) return;
  const { style_confirm, style_normal } = ActionModal.buttonStyles();
  const discard = () => void clearData(form.submitKey, owner).catch(note);
  ActionModal.alert(t('恢复提示'), t('存在未完成的单据，请选择恢复或者废弃，废弃后上次的填报数据将丢失！'), [
    { text: t('废弃'), style: style_confirm, onPress: discard },
    {
      text: t('恢复'),
      style: [style_normal, { color: AppTheme.btnPrimaryColor }],
      onPress: () => {
        // A message of another project may have opened behind the question.
        if (!isOwners() && open === 'pushNext') closeMessagePages(navigation);
        if (!isOwners()) return;
        expectLostPhotos();
        void reopen(form, navigation, open, isOwners);
      },
    },
  ]);
};
