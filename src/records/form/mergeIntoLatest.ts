import { t } from '#/core/i18n';
import { withColon } from '#/core/punctuation';
import { type Field, type Form, makeForm, textOf, type Values } from '#/forms/engine';
import { askToReplace } from './askToReplace';

type MakeFields = (form: Form) => Field[];

/** The other user's text, to be shown in the question. For other values, the field's title is enough. */
const conflictLine = ({ props, value }: Field): string =>
  typeof value === 'string' ? `${withColon(props?.title ?? '')}${value}` : (props?.title ?? '');

/** Identifies a chosen entry. The server may return a file, building or firm with other properties than the form's. */
const entryText = (entry: unknown): string => {
  const { objectId, id } = Object(entry);
  return String(objectId ?? id ?? textOf(entry));
};

/** The server may store a text without the spaces around it, and return a number for one. */
const valueText = (value: unknown): string => {
  if (Array.isArray(value)) return textOf(value.map(entryText));
  return typeof value === 'object' ? entryText(value) : textOf(String(value ?? '').trim());
};

/** Applies the user's changes of a list to the current list. Returns undefined if both users changed the same entry. */
const mergeLists = (opened: unknown, mine: unknown, theirs: unknown): unknown[] | undefined => {
  if (!Array.isArray(mine) || !Array.isArray(theirs)) return undefined;
  const before = (Array.isArray(opened) ? opened : []).map(entryText);
  const kept = mine.map(entryText);
  const present = theirs.map(entryText);
  const gone = before.filter((text) => !kept.includes(text));
  if (gone.some((text) => !present.includes(text))) return undefined;
  const merged = theirs.filter((entry) => !gone.includes(entryText(entry)));
  // A new entry is inserted before the entry that follows it in the form, or at the end.
  for (const [index, entry] of [...mine.entries()].reverse()) {
    // The record may contain a new entry already, for example if the reply to an earlier submit was lost.
    if ([...before, ...present].includes(entryText(entry))) continue;
    const next = merged.findIndex((one) => entryText(one) === kept[index + 1]);
    merged.splice(next < 0 ? merged.length : next, 0, entry);
  }
  return merged;
};

/**
 * Merges the user's changes into the current record, which others may have changed since the form was opened. The user
 * is asked about conflicts. Returns undefined if the user decides to keep the others' changes. The record may already
 * contain values that were `tried` before, if there was no reply.
 */
export const mergeIntoLatest = async (
  form: Form,
  opened: MakeFields,
  latest: MakeFields,
  tried: readonly Values[] = [],
): Promise<Values | undefined> => {
  const [before, now] = [makeForm(opened), makeForm(latest)];
  const contested: string[] = [];
  /** Whether the record contains what the user has tried to send. */
  const isTried = ({ dataKey, value }: Field) =>
    tried.some((sent) => Object.hasOwn(sent, dataKey) && valueText(sent[dataKey]) === valueText(value));
  /** The record contains what was tried, but the user has put the former value back, which the form calls unchanged. */
  const isPutBack = ({ dataKey, value }: Field) => {
    const theirs = now.find(dataKey);
    return theirs && valueText(value) !== valueText(theirs.value) && isTried(theirs);
  };
  for (const { dataKey, value } of new Set([...form.changedFields(), ...form.fields.filter(isPutBack)])) {
    const theirs = now.find(dataKey);
    if (!theirs) continue;
    const old = before.find(dataKey)?.value;
    const isKnown = isTried(theirs) || [old, value].map(valueText).includes(valueText(theirs.value));
    const merged = isKnown ? undefined : mergeLists(old, value, theirs.value);
    const isRoom = merged && merged.length <= Number(theirs.props?.maxSelectedCount ?? merged.length);
    if (!isRoom && !isKnown) contested.push(conflictLine(theirs));
    theirs.value = isRoom ? merged : value;
  }
  const question = t('该记录已被他人修改，是否覆盖？');
  if (contested.length && !(await askToReplace(question, contested.join('\n')))) return undefined;
  now.refresh();
  return now.loadData().values;
};
