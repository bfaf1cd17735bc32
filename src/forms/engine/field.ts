export type Values = Record<string, unknown>;

/** Tells the form of a new value. Redraws the other fields if asked to; `byItself` marks a choice that no user made. */
export type SelectCallback<Value> = (value?: Value, forceUpdate?: boolean, byItself?: boolean) => void;

/** What a form gives to every field view beside the properties of its record. */
export interface FieldViewProps<Value> {
  value?: Value | null;
  selectCallback?: SelectCallback<Value>;
  /** Handed back with each choice. */
  forceUpdate?: boolean;
}

/** The properties that the form itself reads. */
export interface FieldProps {
  /** Names the field in messages. */
  title?: string;
  required?: boolean;
  [property: string]: unknown;
}

/** One field of a form. Its value lives here and nowhere else. */
export interface Field<Value = unknown, Props = FieldProps> {
  dataKey: string;
  /** Registered name of the view; an unknown one draws a plain container, which serves as a gap. */
  type?: string;
  /** Draws the field in place of a view. */
  render?(field: Field<Value, Props>, change: SelectCallback<Value>, dataKey: string): React.ReactNode;
  props?: Props;
  value?: Value | null;
  /**
   * The value is somebody's word: the user has typed or chosen it, or a stored record holds it (`wordsOf`). All else
   * follows, and gives way to what comes later.
   */
  touched?: boolean;
  /** What the field holds as long as nobody has said anything else. It goes with what it followed. */
  follows?(values: Values): Value | null | undefined;
  /** The field that makes one word with this one, as a person with his firm: where one was said, neither follows. */
  saidWith?: string;
  /**
   * The field begins as somebody has left it, in a stored record or in the last one of a round: what is empty there,
   * although there was something to follow, was emptied.
   */
  asLeft?: boolean;
  /**
   * Its view opens by itself where this is what is missing next, once the user has made a choice above it; `inParts` also
   * after his choice in itself, for what it still lacks.
   */
  opensByItself?: boolean | 'inParts';
  /** What its view has to know again when the form comes back, beside the value; see `useFieldMemory`. */
  memory?: unknown;
  /** Follows `checkVisible`. */
  visible?: boolean;
  /** Makes the part of the submitted record that this field stands for. Fields without it add nothing. */
  convert?(value: Value, earlier: readonly (Values | null)[], field: Field<Value, Props>): Values | null;
  /** Says what is wrong; by default a required field must have all its values. */
  valid?(converted: Values | null, field: Field<Value, Props>): string | null | undefined;
  /** The view's properties, from what the form holds now. May set the value. */
  convertProps?(field: Field<Value, Props>, values: Values): object;
  checkVisible?(values: Values, field: Field<Value, Props>): boolean;
  /**
   * Files that are not stored yet belong to the record: whoever sends it stores them. Else the record holds stored files
   * only, the form waits for those on their way, and a failed one refuses it.
   */
  sendsFiles?: boolean;
  /** A change of this text draws the view anew, without what it held. */
  keyEx?(values: Values): string | undefined;
  /** Replaces the redrawing of the other fields. */
  onValueChanged?(field: Field<Value, Props>, value: Value | undefined, force: boolean): void;
  /** Collected always, drawn below this field while `covertRefData` finds what they refer to. */
  children?: Field[];
  covertRefData?(value: Value | null | undefined, dataKey: string): { refData?: unknown; refKey?: string } | null;
  /** A submit field's address, and what goes out below the form's values. */
  baseUrl?: string;
  defaultData?: Values;
}
