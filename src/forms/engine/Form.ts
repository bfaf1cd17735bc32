import type { RefObject } from 'react';
import { Keyboard, type View } from 'react-native';
import { t } from '#/core/i18n';
import { newKey } from '#/core/ids';
import type { MediaFile } from '#/media/files/mediaFile';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { type Collected, collect, holdsAnything, isMissing, type Refusal, withChildren } from './collect';
import type { Field, Values } from './field';
import { listsIn, sendFailedAgain, waitForUploads } from './unsentFiles';

/** What a field's place on the page needs for drawing it. It changes only when the field looks different. */
interface DrawnField {
  field: Field;
  visible: boolean;
  viewKey: string;
  props: object;
  /** Stands below a refused field. */
  note?: string;
  /** The value has just changed by itself. */
  isMarked: boolean;
}

export interface FormSettings {
  /** Sends the record. A rejection leaves the form as it is; tell the user the reason there. */
  doSubmit?(data: Collected, submitField?: Field): Promise<unknown> | unknown;
  /** Tells why nothing was sent; by default each refused field does so itself, and the page goes to the first. */
  refuse?(valids: string[], refusals: Refusal[]): void;
}

/** What is wrong, by the names of the fields. */
export type Problems = Record<string, string | undefined>;

type Listener = () => void;

/** Defaults may depend on each other in a row: segment, building, checkpoint, people. */
const MAX_ROUNDS = 5;

/** For how long a field shows that it has changed by itself. */
const MARKED = 2500;

const sameProps = (a: object, b: object): boolean => {
  const [before, after] = [Object.entries(a), b as Values];
  return before.length === Object.keys(b).length && before.every(([key, value]) => Object.is(value, after[key]));
};

/** Equal for values that are the same for the user; an empty list is as good as none. */
export const textOf = (value: unknown): string =>
  Array.isArray(value) && value.length === 0 ? '""' : JSON.stringify(value ?? '');

const memoryKey = (dataKey: string): string => `${dataKey} (memory)`;

/** Names the fields of a kept form that hold somebody's word. */
const WORDS = '(words)';
/** Names those that hold what they began with. */
const UNCHANGED = '(unchanged)';

const namesIn = (record: Values, list: string): readonly string[] => (record[list] as string[] | undefined) ?? [];

type Start = Pick<Field, 'value' | 'memory' | 'touched'>;

const isoTime = /^\d{4}-\d\d-\d\dT[\d:.]+Z$/;

const isPlain = (value: unknown): value is Values =>
  value !== null && Object.getPrototypeOf(Object(value)) === Object.prototype;

/** Dates come back from the store as texts. */
const revived = (value: unknown): unknown => {
  if (typeof value === 'string') return isoTime.test(value) ? new Date(value) : value;
  if (Array.isArray(value)) return value.map(revived);
  if (!isPlain(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, revived(part)]));
};

const isFile = (entry: unknown): entry is MediaFile => Boolean(Object(entry).randomKey || Object(entry).objectId);

/** What somebody has written and photographed in a form that `toRecord` has told. */
export const enteredIn = (record: Values): { texts: string[]; files: MediaFile[] } => {
  const unchanged = namesIn(record, UNCHANGED);
  const values = namesIn(record, WORDS).flatMap((name) => (unchanged.includes(name) ? [] : [record[name]]));
  const texts = values.filter((value) => typeof value === 'string' && value.trim() && !isoTime.test(value));
  return {
    texts: texts as string[],
    files: values.flatMap((value) => listsIn(value).flatMap(([, list]) => list.filter(isFile))),
  };
};

/** The default check names the field, others answer with a sentence. */
const isTitle = ({ field, message }: Refusal): boolean => message === field.props?.title;

const refuseWithToast = (_valids: string[], [first]: Refusal[]): void => {
  if (first) Toast.info(isTitle(first) ? t('您还未填写{{title}}！', { title: first.message.trim() }) : first.message);
};

/** For forms that tell everything at once. */
export const refuseWithDialog = (valids: string[]): void =>
  ActionModal.alertTip(t('数据校验失败'), `${t('以下数据必须按要求填写：')}\n${valids.join('，')}。`);

/** The fields of one opened form with their values, whoever places them on the page. */
export class Form {
  /** Names this form for the server, so that a second try makes no second record. */
  submitKey = '';
  /** Why the server has refused what the form held when it was opened; stands above the fields. */
  refusal?: string;
  private readonly drawn = new Map<Field, DrawnField>();
  private readonly notes = new Map<Field, string>();
  /** What the fields held of which `refusesAll` has told something. */
  private readonly refused = new Map<Field, string>();
  private readonly marked = new Set<Field>();
  /** With what the fields began. */
  private readonly starts = new Map<Field, Start>();
  /** What the fields that follow others were last told to hold. */
  private readonly followed = new Map<Field, string>();
  /** What the fields held before the user changed them. */
  private readonly before = new Map<Field, string>();
  /** What the fields held when the form began, or was last stored. */
  private readonly begun = new Map<Field, string>();
  private readonly listeners = new Set<Listener>();
  private readonly topics = new Map<string, Set<(data: never) => void>>();
  private generation = 0;
  private sending = false;
  private left = false;
  /** Where the fields stand on the page. */
  readonly places = new Map<Field, RefObject<View | null>>();
  /** Brings a field into sight; the scroll view around the form fills this in. */
  reveal: (field: Field) => void = () => undefined;
  /** The user has made his first choice in a row; `useNextRow` leads him on. */
  onChosen: (field: Field) => void = () => undefined;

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

  /** Takes a value from a field's view. Without `force` only this field is drawn again. */
  change = (field: Field, value: unknown, force = false, byItself = false): void => {
    const isFirst = !byItself && !field.touched && holdsAnything(value);
    if (!byItself) {
      if (!this.before.has(field)) this.before.set(field, textOf(field.value));
      field.touched = true;
    }
    field.value = value;
    if (field.onValueChanged) field.onValueChanged(field, value, force);
    if (force && !field.onValueChanged) this.refresh();
    else this.draw([field]);
    if (isFirst) this.onChosen(field);
  };

  /** Sets a value that follows from something else, such as the only building of a chosen segment. */
  setValue = (dataKey: string, value: unknown): void => {
    const field = this.find(dataKey);
    if (field) this.change(field, value, true, true);
  };

  /** Gives defaults to the fields that are empty and that the user has not chosen himself. */
  fill = (defaults: Values): void => {
    for (const field of withChildren(this.fields)) {
      const value = defaults[field.dataKey];
      if (value !== undefined && !field.touched && isMissing(field.value)) field.value = value;
    }
    this.refresh();
  };

  /** Shows for a moment that a field has changed by itself. Where the user has been already, the page moves there. */
  mark = (field: Field, moves = false): void => {
    // What a form begins with is no change.
    if (!this.isChanged()) return;
    if (moves) this.reveal(field);
    this.marked.add(field);
    this.draw([field]);
    setTimeout(() => {
      this.marked.delete(field);
      this.draw([field]);
    }, MARKED);
  };

  /** Draws every field that looks different now. */
  refresh = (): void => {
    const all = withChildren(this.fields);
    for (const field of all) {
      const { value, memory, touched } = field;
      if (!this.starts.has(field)) this.starts.set(field, { value, memory, touched });
      if (!this.begun.has(field)) this.begun.set(field, textOf(value));
    }
    for (let round = 0; round < MAX_ROUNDS; round += 1) {
      const held = all.map(({ value }) => value);
      this.draw(all);
      if (all.every(({ value }, index) => Object.is(value, held[index]))) return;
    }
  };

  /** What the user has changed; what he has put back as it was is not among it. */
  changedFields = (): Field[] =>
    [...this.before].flatMap(([field, before]) => (textOf(field.value) === before ? [] : [field]));

  isChanged = (): boolean => !this.left && this.changedFields().length > 0;

  isSending = (): boolean => this.sending;

  /** Nothing is written in the form, and nothing hangs on it. */
  isBlank = (): boolean =>
    withChildren(this.fields).every(({ value }) =>
      typeof value === 'string' ? !value.trim() : !(value as unknown[] | undefined)?.length,
    );

  /** The form has been sent or given up: leaving it loses nothing. */
  leave = (): void => {
    this.left = true;
    this.tell();
  };

  /** What was entered is safe, or even in the stored record, and the form stays open: only later changes are new. */
  settle = (isStored = false): void => {
    this.before.clear();
    if (isStored) for (const field of withChildren(this.fields)) this.begun.set(field, textOf(field.value));
    this.tell();
  };

  /** Sends what the fields hold, and what the pressed button `sets`. */
  submit = async (submitField?: Field, sets?: Values): Promise<void> => {
    Keyboard.dismiss();
    if (this.sending) return;
    sendFailedAgain(withChildren(this.fields));
    if (this.refuses()) return;
    this.sending = true;
    try {
      await waitForUploads(withChildren(this.fields));
      // The page may have closed meanwhile, or a photo may have failed.
      if (this.left || this.refuses()) return;
      const { values, ...rest } = this.loadData();
      await this.settings.doSubmit?.({ ...rest, values: { ...values, ...sets } }, submitField);
    } finally {
      this.sending = false;
    }
  };

  /** Begins the next form with the values of some fields; the others hold what they began with, unless it was a word. */
  startNext = (keptKeys: readonly string[]): void => {
    for (const field of withChildren(this.fields)) {
      const start = this.starts.get(field);
      if (!keptKeys.includes(field.dataKey)) {
        field.value = start?.touched ? undefined : start?.value;
        field.memory = start?.touched ? undefined : start?.memory;
      }
      field.touched = false;
      field.asLeft = keptKeys.includes(field.dataKey);
    }
    this.followed.clear();
    this.before.clear();
    this.begun.clear();
    this.notes.clear();
    this.generation += 1;
    this.left = false;
    this.takeNewKey();
    this.refresh();
  };

  /** The values as they can be kept until the client starts again, whose word they are, and what the views remember. */
  toRecord = (): Values => {
    const fields = withChildren(this.fields).filter(({ dataKey }) => dataKey);
    const isUnchanged = (field: Field) => textOf(field.value) === this.begun.get(field);
    const entries = fields.flatMap((field) => [
      // What was emptied has to be known as well.
      ...(field.value !== undefined || !isUnchanged(field) ? [[field.dataKey, field.value ?? null]] : []),
      ...(field.memory !== undefined ? [[memoryKey(field.dataKey), field.memory]] : []),
    ]);
    const namesOf = (some: readonly Field[]) => some.map(({ dataKey }) => dataKey);
    return {
      ...Object.fromEntries(entries),
      [WORDS]: namesOf(fields.filter(({ touched }) => touched)),
      [UNCHANGED]: namesOf(fields.filter(isUnchanged)),
    };
  };

  /** Takes kept values back, each as whose word it was. Of a stored record others may have changed the rest. */
  restore = (record: Values): void => {
    const unchanged = namesIn(record, UNCHANGED);
    const fields = withChildren(this.fields).filter(({ asLeft, dataKey }) => !asLeft || !unchanged.includes(dataKey));
    const kept = fields.flatMap((field) =>
      Object.hasOwn(record, field.dataKey) ? [{ field, value: revived(record[field.dataKey]) }] : [],
    );
    // An empty field may be somebody's word as well.
    if (record[WORDS]) for (const field of fields) field.touched = namesIn(record, WORDS).includes(field.dataKey);
    for (const { field, value } of kept) {
      const before = textOf(field.value);
      const isOther = textOf(value) !== before;
      if (!record[WORDS]) field.touched ||= isOther;
      if (isOther && field.touched) this.before.set(field, before);
    }
    for (const field of fields) field.memory = record[memoryKey(field.dataKey)] ?? field.memory;
    this.generation += 1;
    // A field that follows another one empties itself when that one changes, and takes its value only after that.
    for (let round = 0; round < MAX_ROUNDS; round += 1) {
      for (const { field, value } of kept) field.value = value;
      this.refresh();
      if (kept.every(({ field, value }) => Object.is(field.value, value))) return;
    }
  };

  /** What is missing next after a choice in this row, where it opens by itself. */
  nextToOpen = (field: Field): Field | undefined => {
    const fields = withChildren(this.fields);
    const refused = this.loadData().refusals.map((refusal) => refusal.field);
    const next = fields
      .slice(fields.indexOf(field) + (field.opensByItself === 'inParts' ? 0 : 1))
      .find((one) => one.visible && (refused.includes(one) || (one.opensByItself && !holdsAnything(one.value))));
    return next?.opensByItself ? next : undefined;
  };

  /** Reaches the fields of this form only: pages below stay open with forms of their own. */
  publish = (topic: string, data?: unknown): void => {
    for (const hear of [...(this.topics.get(topic) ?? [])]) hear(data as never);
  };

  hear = <Data>(topic: string, hear: (data: Data) => void): (() => void) => {
    const listeners = this.topics.get(topic) ?? new Set();
    this.topics.set(topic, listeners.add(hear));
    return () => listeners.delete(hear);
  };

  /** What is sent from now on is another change, even where it says the same. */
  takeNewKey = (): void => {
    this.submitKey = newKey();
  };

  /** Tells the user what is wrong, if anything is. */
  refuses = (): boolean => {
    const refusals = this.loadData().refusals.filter(({ passes }) => !passes);
    this.note(refusals);
    const [first] = refusals;
    if (!first) return false;
    this.reveal(first.field);
    const valids = refusals.map(({ message }) => message);
    if (this.settings.refuse) this.settings.refuse(valids, refusals);
    // What is said at the row needs no words over it.
    else if (!this.places.get(first.field)?.current) refuseWithToast(valids, refusals);
    return true;
  };

  /**
   * Tells what is wrong with all fields together, or with the verdict of a button: each text stands at the field under
   * whose name it comes, until that changes.
   */
  refusesAll = (problems: Problems): boolean => {
    const wrong = Object.entries(problems).flatMap(([dataKey, message]) =>
      message ? [{ field: this.find(dataKey), message }] : [],
    );
    const [first] = wrong;
    if (!first) return false;
    for (const { field, message } of wrong) {
      if (!field) continue;
      this.notes.set(field, message);
      this.refused.set(field, textOf(field.value));
    }
    this.refresh();
    if (first.field && this.places.get(first.field)?.current) this.reveal(first.field);
    else Toast.info(first.message);
    return true;
  };

  private note(refusals: readonly Refusal[]): void {
    this.notes.clear();
    this.refused.clear();
    for (const refusal of refusals) {
      this.notes.set(refusal.field, isTitle(refusal) ? t('必填项') : refusal.message);
    }
    this.refresh();
  }

  private draw(fields: readonly Field[]): void {
    const { values, refusals } = this.loadData();
    let changed = false;
    for (const field of fields) {
      const isRefused = refusals.some((refusal) => refusal.field === field);
      if (!isRefused && this.refused.get(field) !== textOf(field.value)) this.notes.delete(field);
      const next = this.look(field, values);
      const last = this.drawn.get(field);
      if (last && sameProps({ ...last, props: 0 }, { ...next, props: 0 }) && sameProps(last.props, next.props))
        continue;
      this.drawn.set(field, next);
      changed = true;
    }
    if (changed) this.tell();
  }

  private tell(): void {
    for (const listener of [...this.listeners]) listener();
  }

  private follow(field: Field, values: Values): void {
    if (!field.follows) return;
    const told = field.follows(values);
    const last = this.followed.get(field);
    this.followed.set(field, textOf(told));
    // What the form began with stands until there is something else to follow.
    const isOther = last === undefined ? isMissing(field.value) && !isMissing(told) : last !== textOf(told);
    if (!isOther) return;
    if (last === undefined && field.asLeft) field.touched = true;
    const other = field.saidWith === undefined ? undefined : this.find(field.saidWith);
    if (!field.touched && !other?.touched) field.value = told;
  }

  private look(field: Field, values: Values): DrawnField {
    this.follow(field, values);
    const props = field.convertProps?.(field, values) ?? field.props ?? {};
    field.visible = field.checkVisible?.(values, field) ?? true;
    const parent = withChildren(this.fields).find(({ children }) => children?.includes(field));
    return {
      field,
      visible: field.visible && (!parent || Boolean(parent.covertRefData?.(parent.value, parent.dataKey)?.refData)),
      viewKey: `${field.keyEx?.(values) ?? ''}_${this.generation}`,
      props: { ...props, value: field.value },
      note: this.notes.get(field),
      isMarked: this.marked.has(field),
    };
  }
}
