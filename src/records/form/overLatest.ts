import { t } from '#/core/i18n';
import { withColon } from '#/core/punctuation';
import { type Field, type Form, makeForm, textOf, type Values } from '#/forms/engine';
import { askToReplace } from './askToReplace';

type MakeFields = (form: Form) => Field[];

/** What the others have written, where it is a text; of all else the name has to do. */
const lineOf = ({ props, value }: Field): string =>
  typeof value === 'string' ? `${withColon(props?.title ?? '')}${value}` : (props?.title ?? '');

/** Lays what was added to a list and taken out of it over the list as it is now; nothing where both changed one entry. */
const mergeLists = (opened: unknown, mine: unknown, theirs: unknown): unknown[] | undefined => {
  if (!Array.isArray(mine) || !Array.isArray(theirs)) return undefined;
  const before = (Array.isArray(opened) ? opened : []).map(textOf);
  const kept = mine.map(textOf);
  const gone = before.filter((text) => !kept.includes(text));
  if (gone.some((text) => !theirs.map(textOf).includes(text))) return undefined;
  const merged = theirs.filter((entry) => !gone.includes(textOf(entry)));
  // What is new stands before the entry that follows it in the form, the last one at the end.
  for (const [index, entry] of [...mine.entries()].reverse()) {
    if (before.includes(textOf(entry))) continue;
    const next = merged.findIndex((one) => textOf(one) === kept[index + 1]);
    merged.splice(next < 0 ? merged.length : next, 0, entry);
  }
  return merged;
};

/**
 * What is sent of a record that others may have changed since its form was opened: what the user has changed, and for all
 * else what they wrote. Where both have changed the same he is asked; nothing if he would rather leave theirs.
 */
export const overLatest = async (form: Form, opened: MakeFields, latest: MakeFields): Promise<Values | undefined> => {
  const [before, now] = [makeForm(opened), makeForm(latest)];
  const contested: string[] = [];
  for (const { dataKey, value } of form.changedFields()) {
    const theirs = now.find(dataKey);
    if (!theirs) continue;
    const old = before.find(dataKey)?.value;
    const isKnown = [old, value].map(textOf).includes(textOf(theirs.value));
    const merged = isKnown ? undefined : mergeLists(old, value, theirs.value);
    const isRoom = merged && merged.length <= Number(theirs.props?.maxSelectedCount ?? merged.length);
    if (!isRoom && !isKnown) contested.push(lineOf(theirs));
    theirs.value = isRoom ? merged : value;
  }
  const question = t('该记录已被他人修改，是否覆盖？');
  if (contested.length && !(await askToReplace(question, contested.join('\n')))) return undefined;
  now.refresh();
  return now.loadData().values;
};
