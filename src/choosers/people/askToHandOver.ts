import { t } from '#/core/i18n';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import type { Person } from './records';
import { nameOf } from './showName';

/** One press is soon made, and a task that has gone to the wrong person does not come back by itself. */
export const askToHandOver = (person: Person, onPress: () => void): void =>
  ActionModal.alertConfirmNormal(t('分派给{{name}}？', { name: nameOf(person) }), undefined, undefined, {
    text: t('分派'),
    onPress,
  });
