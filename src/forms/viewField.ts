import type { ComponentProps } from 'react';
import type { Field, FieldProps } from './engine';
import type { fieldViews } from './fieldViews';
// Load the views together with the form, so that it is drawn at once.
import './fieldViews';

type FieldViews = typeof fieldViews;
type PropsOf<Name extends keyof FieldViews> = ComponentProps<FieldViews[Name]>;
type ValueOf<Name extends keyof FieldViews> =
  PropsOf<Name> extends { value?: infer Value } ? NonNullable<Value> : unknown;

/** Defines a field whose value and properties have the types of its view. */
export const viewField = <Name extends keyof FieldViews>(
  type: Name,
  record: Omit<Field<ValueOf<Name>, Partial<PropsOf<Name>> & FieldProps>, 'type'>,
): Field => ({ ...record, type }) as Field;
