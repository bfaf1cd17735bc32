import { useEffect } from 'react';
import { PSK_STD_DATA } from '#/core/constants';
import type { Id } from '#/core/ids';
import { defaultLevels, fewestDays } from '#/forms/deadline/levels';
import type { Form } from '#/forms/engine';
import { hasStandards, repeatedTopic } from '#/forms/standards';
import type { StandardText } from '#/forms/texts/phrases';
import type { BillBody } from '#/services/bills';
import type { Standard } from '#/services/quality';
import type { BillFeature } from '../feature';
import { mostSevere } from './mostSevere';

/** A checked item, with the initial values for its bill. */
type Checked = Standard & { id?: Id; name?: string };

/** The standard phrases. Those of several items are grouped under their names. */
const phrasesOf = (
  checked: readonly Checked[],
  isGrouped: boolean,
  textOf: (one: Checked) => string | null | undefined,
) =>
  checked.flatMap((one) => {
    const phrases = PSK_STD_DATA.splitData(textOf(one));
    if (!isGrouped) return phrases.map((name, index) => ({ name, id: index + 1 }));
    const { id = '', name = '' } = one;
    const below = phrases.map((phrase, index) => ({ name: phrase, id: `${id}_${index + 1}`, parentId: id }));
    return below.length ? [{ name, id }, ...below] : [];
  });

/**
 * After the user has chosen the checked items, their standard fills the other fields: the level, the deadline, and each
 * text for which there is only one phrase. If there are more phrases, the user chooses among them. With several
 * standards the strictest counts, so that a minor hazard does not hide a severe one. A form that was opened for an item
 * starts with its standard.
 */
export function useCheckpointDefaults(
  form: Form,
  feature: Pick<BillFeature, 'topics' | 'checksSeveral'> & Partial<BillFeature>,
  bill: Pick<BillBody, 'lastRectificationDate'> & { inspectionType?: string },
  opened?: readonly Checked[],
): void {
  const { topics, checksSeveral, config } = feature;
  const { saveLast } = config?.().form.lastRectificationDate ?? {};
  // The phrases of a standard describe defects.
  const isPractice = bill.inspectionType === 'practice';
  const keepsDeadline = Boolean(feature.remembersLastBill && saveLast && bill.lastRectificationDate);
  const takesStandards = hasStandards() || feature.key === 'quality';
  useEffect(() => {
    if (!takesStandards) return;
    const texts = [
      [topics.DESCRIPTION, topics.DESCRIPTIONS, ({ description }: Checked) => description],
      [
        topics.RECTIFICATIONDESCRIPTION,
        topics.RECTIFICATIONDESCRIPTIONS,
        ({ rectificationDescription }: Checked) => rectificationDescription,
      ],
    ] as const;
    const publishPhrases = (checked: readonly Checked[], isKnown: boolean) => {
      for (const [offered, chosen, textOf] of texts) {
        const phrases = phrasesOf(checked, checksSeveral, textOf);
        form.publish(offered, phrases);
        const names = phrases.filter((one) => !checksSeveral || 'parentId' in one).map(({ name }) => name);
        const phrase = names.length > 1 ? undefined : names[0];
        if (!isPractice) form.publish(chosen, { phrase, offered: names, isKnown } satisfies StandardText);
      }
    };
    const ends = [
      form.listen<Checked[]>(topics.DATA, (checked) => {
        if (!checked.length) return;
        form.publish(topics.FLAWLEVEL, mostSevere(checked, config?.().form.flawLevel ?? defaultLevels)?.flawLevel);
        publishPhrases(checked, false);
        if (!keepsDeadline) form.publish(topics.LASTRECTIFICATIONDATE, fewestDays(checked));
      }),
      form.listen<Checked[]>(repeatedTopic(topics.DATA), (checked) => publishPhrases(checked, true)),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, [form, topics, checksSeveral, config, keepsDeadline, isPractice, takesStandards]);
  // The fields below have subscribed by now.
  useEffect(() => {
    if (opened?.length) form.publish(topics.DATA, opened);
  }, [form, topics, opened]);
}
