import { useEffect } from 'react';
import { PSK_STD_DATA } from '#/core/constants';
import type { Standard } from '#/services/api/quality';
import type { Form } from '../../forms/engine';
import type { StandardTopics } from './fields/textFields';

const phrasesOf = (text?: string | null) =>
  PSK_STD_DATA.splitData(text).map((name, index) => ({ name, id: index + 1 }));

/**
 * Once the user has chosen what was checked, its standard fills the other fields: level, deadline, and the texts where
 * there is only one phrase; else he chooses among them. A form that was opened for an item begins with its standard.
 */
export function useStandardExchange(
  form: Form,
  topics: StandardTopics,
  keepsDeadline: () => boolean,
  opened?: Standard,
): void {
  useEffect(() => {
    const tellPhrases = (text: string | null | undefined, offered: string, chosen: string) => {
      const phrases = phrasesOf(text);
      if (phrases.length === 1) form.publish(chosen, phrases);
      form.publish(offered, phrases);
    };
    return form.hear<Standard[]>(topics.DATA, (standards) => {
      const [standard, ...others] = standards;
      if (!standard || others.length) return;
      form.publish(topics.FLAWLEVEL, standard.flawLevel);
      tellPhrases(standard.description, topics.DESCRIPTION, topics.DESCRIPTIONS);
      tellPhrases(standard.rectificationDescription, topics.RECTIFICATIONDESCRIPTION, topics.RECTIFICATIONDESCRIPTIONS);
      if (!keepsDeadline()) form.publish(topics.LASTRECTIFICATIONDATE, standard.lastRectificationDate);
    });
  }, [form, topics, keepsDeadline]);
  // The fields below hear by now.
  useEffect(() => {
    if (opened) form.publish(topics.DATA, [opened]);
  }, [form, topics, opened]);
}
