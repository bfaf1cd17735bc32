import { logError } from '#/core/log';
import { keepRow } from '#/widgets/lists/keepRow';

/**
 * Sends a record on from its card in a list. The card stays where it is until the list loads again, with the changes that
 * `load` finds once `send` has said that it is done; `send` tells the user how it went.
 */
export async function sendFromCard(
  record: object,
  send: () => Promise<boolean>,
  load: () => Promise<object | undefined>,
): Promise<void> {
  const card = keepRow(record);
  try {
    const changes = (await send()) && (await load());
    if (changes) card.show(changes);
  } catch (error) {
    logError('state of a record that was sent on', error);
  } finally {
    card.release();
  }
}
