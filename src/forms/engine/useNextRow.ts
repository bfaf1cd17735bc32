import { useEffect } from 'react';
import { isTyping } from '#/widgets/inputs/isTyping';
import { currentOverlays } from '#/widgets/overlay/stack';
import { setNextAppearance } from '#/widgets/touches';
import { openingTopic } from './channel';
import type { Form } from './Form';
import type { Field } from './field';

interface FormPage {
  isFocused(): boolean;
  addListener(event: 'focus', listener: () => void): () => void;
}

/**
 * Opens the next row that the user has to fill in; see `opensAutomatically`. Each row opens only once: a user who closes
 * it wants to do something else first. In a form that was `broughtBack`, nothing opens.
 */
export function useNextRow(form: Form, navigation: FormPage, broughtBack = false): void {
  useEffect(() => {
    if (broughtBack) return;
    const opened = new Set<string>();
    let chosen: Field | undefined;
    const open = () => {
      // Photos are added while the camera page is still above the form.
      if (!chosen || !navigation.isFocused()) return;
      const next = form.nextToOpen(chosen);
      const isOtherPart = next === chosen;
      chosen = undefined;
      const isBusy = isTyping() || currentOverlays().some(({ notice }) => !notice);
      const name = next && openingTopic(next.dataKey);
      // Include the key of the form, since the next record of a round opens its rows again.
      const once = `${form.submitKey} ${name}`;
      if (!name || isBusy || (opened.has(once) && !isOtherPart)) return;
      opened.add(once);
      setNextAppearance('automatic');
      form.publish(name);
    };
    // Wait for the next row to be drawn and for the current sheet to close.
    const openSoon = () => void setTimeout(open);
    form.onFirstSet = (field) => {
      chosen = field;
      openSoon();
    };
    return navigation.addListener('focus', openSoon);
  }, [form, navigation, broughtBack]);
}
