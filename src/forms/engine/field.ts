export type Values = Record<string, unknown>;

/** Reports a new value to the form. `forceUpdate` also updates other fields; `isAutomatic`: not set by the user. */
export type SelectCallback<Value> = (value?: Value, forceUpdate?: boolean, isAutomatic?: boolean) => void;

/** What a form passes to every field view besides the properties of the field. */
export interface FieldViewProps<Value> {
  value?: Value | null;
  selectCallback?: SelectCallback<Value>;
  /** Passed back with each choice. */
  forceUpdate?: boolean;
}

/** The properties that the form itself reads. */
export interface FieldProps {
  /** The name of the field in messages. */
  title?: string;
  required?: boolean;
  [property: string]: unknown;
}

/** One field of a form. Its value is stored only here. */
export interface Field<Value = unknown, Props = FieldProps> {
  dataKey: string;
  /** Registered name of the view. An unknown name draws an empty container, which serves as a gap. */
  type?: string;
  /** Draws the field instead of a registered view. */
  render?(field: Field<Value, Props>, change: SelectCallback<Value>, dataKey: string): React.ReactNode;
  props?: Props;
  value?: Value | null;
  /** A user has set the value, now or in a stored record (`markUserSet`). Automatic values never replace it. */
  touched?: boolean;
  /** Returns the default for the current values. The field follows it until the user sets a value. */
  follows?(values: Values): Value | null | undefined;
  /**
   * The field that belongs to this one, as a person to a firm. If the user has set either, neither follows a default.
   */
  pairedWith?: string;
  /**
   * The field was filled in earlier, in a stored record or in the last record of a round. If it is empty although it
   * has a default, the user has emptied it.
   */
  filledEarlier?: boolean;
  /**
   * The view opens automatically if this is the next field to fill in after a choice above it. With `inParts`, it opens
   * again after a choice of its own until it is complete.
   */
  opensAutomatically?: boolean | 'inParts';
  /** What the view needs besides the value when the form is restored; see `useFieldMemory`. */
  memory?: unknown;
  /** The result of `checkVisible`. */
  visible?: boolean;
  /** Returns this field's part of the submitted record. Fields without this function submit nothing. */
  convert?(value: Value, earlier: readonly (Values | null)[], field: Field<Value, Props>): Values | null;
  /** Returns an error message. By default, a required field needs all its values. */
  valid?(converted: Values | null, field: Field<Value, Props>): string | null | undefined;
  /** Returns the view's properties for the form's current values. May also set the value. */
  convertProps?(field: Field<Value, Props>, values: Values): object;
  checkVisible?(values: Values, field: Field<Value, Props>): boolean;
  /**
   * The record may contain files that are not uploaded yet, because the sender uploads them. Otherwise the form waits
   * for running uploads, and a failed one prevents the submit.
   */
  sendsFiles?: boolean;
  /** When this text changes, the view is created anew and loses its state. */
  keyEx?(values: Values): string | undefined;
  /** Called instead of updating the other fields. */
  onValueChanged?(field: Field<Value, Props>, value: Value | undefined, force: boolean): void;
  /** Always submitted. Drawn below this field while `covertRefData` returns the data they refer to. */
  children?: Field[];
  covertRefData?(value: Value | null | undefined, dataKey: string): { refData?: unknown; refKey?: string } | null;
  /** The address of a submit button, and values that are sent unless the form has its own. */
  baseUrl?: string;
  defaultData?: Values;
}
