import { useEffect } from 'react';
import { isTyping } from '#/widgets/inputs/isTyping';
import { currentOverlays } from '#/widgets/overlay/stack';
import { comesNext } from '#/widgets/touches';
import { openingOf } from './channel';
import type { Form } from './Form';
import type { Field } from './field';

/** The page of the form. */
interface FormPage {
  isFocused(): boolean;
  addListener(event: 'focus', listener: () => void): () => void;
}

/**
 * Saves whoever fills in the form the way to the row that he needs next; see `opensByItself`. Each opens so once: who
 * leaves it wants something else first. A form that was `broughtBack` waits for the user to look where he was.
 */
export function useNextRow(form: Form, navigation: FormPage, broughtBack = false): void {
  useEffect(() => {
    if (broughtBack) return;
    const opened = new Set<string>();
    let chosen: Field | undefined;
    const open = () => {
      // Photos arrive while the camera still lies over the form.
      if (!chosen || !navigation.isFocused()) return;
      const next = form.nextToOpen(chosen);
      const isOtherPart = next === chosen;
      chosen = undefined;
      const isBusy = isTyping() || currentOverlays().some(({ notice }) => !notice);
      const name = next && openingOf(next.dataKey);
      // The next record of a round begins anew.
      const once = `${form.submitKey} ${name}`;
      if (!name || isBusy || (opened.has(once) && !isOtherPart)) return;
      opened.add(once);
      comesNext('byItself');
      form.publish(name);
    };
    // The view of the next row may come only now, and what lies over the form may still be closing.
    const openSoon = () => void setTimeout(open);
    form.onChosen = (field) => {
      chosen = field;
      openSoon();
    };
    return navigation.addListener('focus', openSoon);
  }, [form, navigation, broughtBack]);
}
