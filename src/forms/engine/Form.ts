import type { RefObject } from 'react';
import { Keyboard, type View } from 'react-native';
import { t } from '#/core/i18n';
import { newKey } from '#/core/ids';
import type { MediaFile } from '#/media/files/mediaFile';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { type Collected, collect, hasContent, isMissing, type Refusal, withChildren } from './collect';
import type { Field, Values } from './field';
import { listsIn, retryFailedUploads, waitForUploads } from './unsentFiles';

/** What is needed to draw a field. The object changes only when the field looks different. */
interface DrawnField {
  field: Field;
  visible: boolean;
  viewKey: string;
  props: object;
  /** An error message below the field. */
  note?: string;
  /** The value has just changed automatically. */
  isHighlighted: boolean;
}

export interface FormSettings {
  /** Sends the record. If it rejects, the form stays open, so this function must show the reason to the user. */
  doSubmit?(data: Collected, submitField?: Field): Promise<unknown> | unknown;
  /**
   * Shows why the form wasn't sent. By default each invalid field shows its message and the page scrolls to the first.
   */
  refuse?(valids: string[], refusals: Refusal[]): void;
}

/** Error messages by field name. */
export type Problems = Record<string, string | undefined>;

type Listener = () => void;

/** Defaults may depend on each other in a chain: segment, building, checkpoint, people. */
const MAX_ROUNDS = 5;

/** How long a field stays highlighted after it has changed automatically. */
const HIGHLIGHT_TIME = 2500;

const sameProps = (a: object, b: object): boolean => {
  const [before, after] = [Object.entries(a), b as Values];
  return before.length === Object.keys(b).length && before.every(([key, value]) => Object.is(value, after[key]));
};

/** A text for comparing values. An empty list equals no value. */
export const textOf = (value: unknown): string =>
  Array.isArray(value) && value.length === 0 ? '""' : JSON.stringify(value ?? '');

const memoryKey = (dataKey: string): string => `${dataKey} (memory)`;

/** Key for the names of the fields whose values were set by the user or come from a stored record. */
const USER_SET = '(words)';
/** Key for the names of the fields that have their initial values. */
const UNCHANGED = '(unchanged)';

const namesIn = (record: Values, list: string): readonly string[] => (record[list] as string[] | undefined) ?? [];

type Start = Pick<Field, 'value' | 'memory' | 'touched'>;

const isoTime = /^\d{4}-\d\d-\d\dT[\d:.]+Z$/;

const isPlain = (value: unknown): value is Values =>
  value !== null && Object.getPrototypeOf(Object(value)) === Object.prototype;

/** Dates are stored as texts; this turns them back into dates. */
const withDates = (value: unknown): unknown => {
  if (typeof value === 'string') return isoTime.test(value) ? new Date(value) : value;
  if (Array.isArray(value)) return value.map(withDates);
  if (!isPlain(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, withDates(part)]));
};

const isFile = (entry: unknown): entry is MediaFile => Boolean(Object(entry).randomKey || Object(entry).objectId);

/** The texts and files that the user has entered, from a record that `toRecord` returned. */
export const enteredContent = (record: Values): { texts: string[]; files: MediaFile[] } => {
  const unchanged = namesIn(record, UNCHANGED);
  const values = namesIn(record, USER_SET).flatMap((name) => (unchanged.includes(name) ? [] : [record[name]]));
  const texts = values.filter((value) => typeof value === 'string' && value.trim() && !isoTime.test(value));
  return {
    texts: texts as string[],
    files: values.flatMap((value) => listsIn(value).flatMap(([, list]) => list.filter(isFile))),
  };
};

/** The default check returns only the field's title, other checks return a whole sentence. */
const isTitle = ({ field, message }: Refusal): boolean => message === field.props?.title;

const refuseWithToast = (_valids: string[], [first]: Refusal[]): void => {
  if (first) Toast.info(isTitle(first) ? t('您还未填写{{title}}！', { title: first.message.trim() }) : first.message);
};

/** For forms that show all their problems at once. */
export const refuseWithDialog = (valids: string[]): void =>
  ActionModal.alertTip(t('数据校验失败'), `${t('以下数据必须按要求填写：')}\n${valids.join('，')}。`);

/** The fields and values of an open form. It doesn't depend on how the page arranges the fields. */
export class Form {
  /** Idempotency key of the form, so that a retry doesn't create a second record. */
  submitKey = '';
  /** Why the server rejected this record when it was sent earlier. Shown above the fields. */
  refusal?: string;
  private readonly drawn = new Map<Field, DrawnField>();
  private readonly messages = new Map<Field, string>();
  /** The values for which `showProblemsAt` has reported a problem. The message goes away when the value changes. */
  private readonly valuesWithProblem = new Map<Field, string>();
  private readonly highlighted = new Set<Field>();
  /** The initial values. */
  private readonly initialStates = new Map<Field, Start>();
  /** The last values that the fields with `follows` got from it. */
  private readonly lastProposals = new Map<Field, string>();
  /** The values from before the user's changes. */
  private readonly valuesBeforeChange = new Map<Field, string>();
  /** The values when the form was opened or last stored. */
  private readonly savedValues = new Map<Field, string>();
  private readonly listeners = new Set<Listener>();
  private readonly topics = new Map<string, Set<(data: never) => void>>();
  private generation = 0;
  private sending = false;
  private isFinished = false;
  /** Where the fields are on the page. */
  readonly places = new Map<Field, RefObject<View | null>>();
  /** Scrolls to a field. Set by the scroll view around the form. */
  scrollTo: (field: Field) => void = () => undefined;
  /** Called when the user first sets a field. `useNextRow` then opens the next one. */
  onFirstSet: (field: Field) => void = () => undefined;

  constructor(
    readonly fields: Field[],
    public settings: FormSettings = {},
  ) {
    this.takeNewKey();
    this.refresh();
  }

  subscribe = (listener: Listener): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  find = (dataKey: string): Field | undefined => withChildren(this.fields).find((field) => field.dataKey === dataKey);

  drawnField = (field: Field): DrawnField | undefined => this.drawn.get(field);

  loadData = (): Collected => collect(this.fields);

  /** Called by a field's view to set its value. Without `force`, only this field is redrawn. */
  change = (field: Field, value: unknown, force = false, isAutomatic = false): void => {
    const isFirst = !isAutomatic && !field.touched && hasContent(value);
    if (!isAutomatic) {
      if (!this.valuesBeforeChange.has(field)) this.valuesBeforeChange.set(field, textOf(field.value));
      field.touched = true;
    }
    field.value = value;
    if (field.onValueChanged) field.onValueChanged(field, value, force);
    if (force && !field.onValueChanged) this.refresh();
    else this.redraw([field]);
    if (isFirst) this.onFirstSet(field);
  };

  /** Sets a value that follows from another one, such as the only building of a chosen segment. */
  setValue = (dataKey: string, value: unknown): void => {
    const field = this.find(dataKey);
    if (field) this.change(field, value, true, true);
  };

  /** Sets default values in fields that are empty and that the user hasn't changed. */
  fill = (defaults: Values): void => {
    for (const field of withChildren(this.fields)) {
      const value = defaults[field.dataKey];
      if (value !== undefined && !field.touched && isMissing(field.value)) field.value = value;
    }
    this.refresh();
  };

  /** Highlights a field briefly because it changed automatically. With `moves`, the page also scrolls to it. */
  highlight = (field: Field, moves = false): void => {
    // Initial values are not highlighted.
    if (!this.isChanged()) return;
    if (moves) this.scrollTo(field);
    this.highlighted.add(field);
    this.redraw([field]);
    setTimeout(() => {
      this.highlighted.delete(field);
      this.redraw([field]);
    }, HIGHLIGHT_TIME);
  };

  /** Redraws every field that looks different now. */
  refresh = (): void => {
    const all = withChildren(this.fields);
    for (const field of all) {
      const { value, memory, touched } = field;
      if (!this.initialStates.has(field)) this.initialStates.set(field, { value, memory, touched });
      if (!this.savedValues.has(field)) this.savedValues.set(field, textOf(value));
    }
    for (let round = 0; round < MAX_ROUNDS; round += 1) {
      const held = all.map(({ value }) => value);
      this.redraw(all);
      if (all.every(({ value }, index) => Object.is(value, held[index]))) return;
    }
  };

  /** The fields that the user has changed. A field that was changed back doesn't count. */
  changedFields = (): Field[] =>
    [...this.valuesBeforeChange].flatMap(([field, before]) => (textOf(field.value) === before ? [] : [field]));

  isChanged = (): boolean => !this.isFinished && this.changedFields().length > 0;

  isSending = (): boolean => this.sending;

  /** All fields are empty, including their files. */
  isBlank = (): boolean =>
    withChildren(this.fields).every(({ value }) =>
      typeof value === 'string' ? !value.trim() : !(value as unknown[] | undefined)?.length,
    );

  /** Marks the form as sent or discarded, so that leaving the page doesn't ask. */
  markFinished = (): void => {
    this.isFinished = true;
    this.notify();
  };

  /** Call this when the changes were saved but the form stays open. With `isStored`, the record contains them too. */
  markSaved = (isStored = false): void => {
    this.valuesBeforeChange.clear();
    if (isStored) for (const field of withChildren(this.fields)) this.savedValues.set(field, textOf(field.value));
    this.notify();
  };

  /** Call this when the user wants to submit the form. */
  retryUploads = (): void => retryFailedUploads(withChildren(this.fields));

  /** Submits the form's values together with those that the pressed button `sets`. */
  submit = async (submitField?: Field, sets?: Values): Promise<void> => {
    Keyboard.dismiss();
    if (this.sending) return;
    this.retryUploads();
    if (this.showProblems()) return;
    this.sending = true;
    try {
      await waitForUploads(withChildren(this.fields));
      // Meanwhile the page may have been closed, or an upload may have failed.
      if (this.isFinished || this.showProblems()) return;
      const { values, ...rest } = this.loadData();
      await this.settings.doSubmit?.({ ...rest, values: { ...values, ...sets } }, submitField);
    } finally {
      this.sending = false;
    }
  };

  /** Starts the next form. The given fields keep their values; the others get their defaults back. */
  startNext = (keptKeys: readonly string[]): void => {
    for (const field of withChildren(this.fields)) {
      const start = this.initialStates.get(field);
      if (!keptKeys.includes(field.dataKey)) {
        field.value = start?.touched ? undefined : start?.value;
        field.memory = start?.touched ? undefined : start?.memory;
      }
      field.touched = false;
      field.filledEarlier = keptKeys.includes(field.dataKey);
    }
    this.lastProposals.clear();
    this.valuesBeforeChange.clear();
    this.savedValues.clear();
    this.messages.clear();
    this.generation += 1;
    this.isFinished = false;
    this.takeNewKey();
    this.refresh();
    // The buttons are at the foot of the page, but the user continues at the top.
    const [first] = this.fields;
    if (first) this.scrollTo(first);
  };

  /** Returns everything needed to restore the form after a restart: values, changed fields and the views' memory. */
  toRecord = (): Values => {
    const fields = withChildren(this.fields).filter(({ dataKey }) => dataKey);
    const isUnchanged = (field: Field) => textOf(field.value) === this.savedValues.get(field);
    const entries = fields.flatMap((field) => [
      // A field that the user has emptied must be stored too.
      ...(field.value !== undefined || !isUnchanged(field) ? [[field.dataKey, field.value ?? null]] : []),
      ...(field.memory !== undefined ? [[memoryKey(field.dataKey), field.memory]] : []),
    ]);
    const namesOf = (some: readonly Field[]) => some.map(({ dataKey }) => dataKey);
    return {
      ...Object.fromEntries(entries),
      [USER_SET]: namesOf(fields.filter(({ touched }) => touched)),
      [UNCHANGED]: namesOf(fields.filter(isUnchanged)),
    };
  };

  /** Restores values from `toRecord`. Unchanged values of a stored record are skipped: it may have changed since. */
  restore = (record: Values): void => {
    const unchanged = namesIn(record, UNCHANGED);
    const fields = withChildren(this.fields).filter(
      ({ filledEarlier, dataKey }) => !filledEarlier || !unchanged.includes(dataKey),
    );
    const kept = fields.flatMap((field) =>
      Object.hasOwn(record, field.dataKey) ? [{ field, value: withDates(record[field.dataKey]) }] : [],
    );
    // A field that the user has emptied counts as touched too.
    if (record[USER_SET]) for (const field of fields) field.touched = namesIn(record, USER_SET).includes(field.dataKey);
    for (const { field, value } of kept) {
      const before = textOf(field.value);
      const isOther = textOf(value) !== before;
      if (!record[USER_SET]) field.touched ||= isOther;
      if (isOther && field.touched) this.valuesBeforeChange.set(field, before);
    }
    for (const field of fields) field.memory = record[memoryKey(field.dataKey)] ?? field.memory;
    this.generation += 1;
    // A field may clear itself when the field it depends on changes, so values are set again until all are kept.
    for (let round = 0; round < MAX_ROUNDS; round += 1) {
      for (const { field, value } of kept) field.value = value;
      this.refresh();
      if (kept.every(({ field, value }) => Object.is(field.value, value))) return;
    }
  };

  /** The next field to fill in after a choice in this one, if it is one that opens automatically. */
  nextToOpen = (field: Field): Field | undefined => {
    const fields = withChildren(this.fields);
    const refused = this.loadData().refusals.map((refusal) => refusal.field);
    const next = fields
      .slice(fields.indexOf(field) + (field.opensAutomatically === 'inParts' ? 0 : 1))
      .find((one) => one.visible && (refused.includes(one) || (one.opensAutomatically && !hasContent(one.value))));
    return next?.opensAutomatically ? next : undefined;
  };

  /** Notifies only the fields of this form. Pages below it may have forms with the same topics. */
  publish = (topic: string, data?: unknown): void => {
    for (const listener of [...(this.topics.get(topic) ?? [])]) listener(data as never);
  };

  listen = <Data>(topic: string, listener: (data: Data) => void): (() => void) => {
    const listeners = this.topics.get(topic) ?? new Set();
    this.topics.set(topic, listeners.add(listener));
    return () => listeners.delete(listener);
  };

  /** Call this when what is sent next is a new change, even with the same values. */
  takeNewKey = (): void => {
    this.submitKey = newKey();
  };

  /** Shows the problems, if there are any, and returns whether there are. */
  showProblems = (): boolean => {
    const refusals = this.loadData().refusals.filter(({ passes }) => !passes);
    this.setMessages(refusals);
    const [first] = refusals;
    if (!first) return false;
    this.scrollTo(first.field);
    const valids = refusals.map(({ message }) => message);
    if (this.settings.refuse) this.settings.refuse(valids, refusals);
    // No toast if the message is shown at the row itself.
    else if (!this.places.get(first.field)?.current) refuseWithToast(valids, refusals);
    return true;
  };

  /**
   * Shows problems that concern several fields together, or the choice of a button. Each message is shown at the field
   * under whose name it is given, until that field changes.
   */
  showProblemsAt = (problems: Problems): boolean => {
    const wrong = Object.entries(problems).flatMap(([dataKey, message]) =>
      message ? [{ field: this.find(dataKey), message }] : [],
    );
    const [first] = wrong;
    if (!first) return false;
    for (const { field, message } of wrong) {
      if (!field) continue;
      this.messages.set(field, message);
      this.valuesWithProblem.set(field, textOf(field.value));
    }
    this.refresh();
    if (first.field && this.places.get(first.field)?.current) this.scrollTo(first.field);
    else Toast.info(first.message);
    return true;
  };

  private setMessages(refusals: readonly Refusal[]): void {
    this.messages.clear();
    this.valuesWithProblem.clear();
    for (const refusal of refusals) {
      this.messages.set(refusal.field, isTitle(refusal) ? t('必填项') : refusal.message);
    }
    this.refresh();
  }

  private redraw(fields: readonly Field[]): void {
    const { values, refusals } = this.loadData();
    let changed = false;
    for (const field of fields) {
      const isRefused = refusals.some((refusal) => refusal.field === field);
      if (!isRefused && this.valuesWithProblem.get(field) !== textOf(field.value)) this.messages.delete(field);
      const next = this.drawnStateOf(field, values);
      const last = this.drawn.get(field);
      if (last && sameProps({ ...last, props: 0 }, { ...next, props: 0 }) && sameProps(last.props, next.props))
        continue;
      this.drawn.set(field, next);
      changed = true;
    }
    if (changed) this.notify();
  }

  private notify(): void {
    for (const listener of [...this.listeners]) listener();
  }

  private applyProposal(field: Field, values: Values): void {
    if (!field.follows) return;
    const proposed = field.follows(values);
    const last = this.lastProposals.get(field);
    this.lastProposals.set(field, textOf(proposed));
    // The initial value stays until the field it depends on changes.
    const isOther = last === undefined ? isMissing(field.value) && !isMissing(proposed) : last !== textOf(proposed);
    if (!isOther) return;
    if (last === undefined && field.filledEarlier) field.touched = true;
    const other = field.pairedWith === undefined ? undefined : this.find(field.pairedWith);
    if (!field.touched && !other?.touched) field.value = proposed;
  }

  private drawnStateOf(field: Field, values: Values): DrawnField {
    this.applyProposal(field, values);
    const props = field.convertProps?.(field, values) ?? field.props ?? {};
    field.visible = field.checkVisible?.(values, field) ?? true;
    const parent = withChildren(this.fields).find(({ children }) => children?.includes(field));
    return {
      field,
      visible: field.visible && (!parent || Boolean(parent.covertRefData?.(parent.value, parent.dataKey)?.refData)),
      viewKey: `${field.keyEx?.(values) ?? ''}_${this.generation}`,
      props: { ...props, value: field.value },
      note: this.messages.get(field),
      isHighlighted: this.highlighted.has(field),
    };
  }
}
