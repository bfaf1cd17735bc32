import { t } from '#/core/i18n';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import type { Person } from './chooserParams';
import { nameOf } from './showName';

/** Ask first: a tap can be accidental, and a task assigned to the wrong person is hard to get back. */
export const askToHandOver = (person: Person, onPress: () => void): void =>
  ActionModal.alertConfirmNormal(t('分派给{{name}}？', { name: nameOf(person) }), undefined, undefined, {
    text: t('分派'),
    onPress,
  });
