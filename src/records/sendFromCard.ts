import { logError } from '#/core/log';
import { keepRow } from '#/widgets/lists/keepRow';

/**
 * Sends a record on from its card in a list. `send` tells the user the result and returns whether it succeeded. The
 * card then shows the changes that `load` returns and keeps its place until the list is reloaded.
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
