import { useEffect } from 'react';
import { type Id, sameId } from '#/core/ids';
import { LocalDataCacheProject } from '#/core/kept/localDataCache';
import type { Field, Form, Values } from '#/forms/engine';
import type { Verdict } from '#/services/measurement';

const KEY = 'measurementResult';

interface Settled {
  /** The id of the bill or of its review. */
  id: Id;
  isOk: Verdict;
  values: Values;
}

const read = (): Settled | null => LocalDataCacheProject.getProjectData<Settled | null>(KEY, null);

/** Fills the fields with the values that were entered before. If the result has changed, the deadline is reset. */
export const withEnteredValues = (id: Id, isOk: Verdict, fields: Field[]): Field[] => {
  const settled = read();
  if (!settled || !sameId(settled.id, id)) return fields;
  const isOpen = ({ dataKey }: Field) => dataKey === 'deadline' && settled.isOk !== isOk;
  // Null means that the user has cleared the field.
  const isSettled = (field: Field) => settled.values[field.dataKey] !== undefined && !isOpen(field);
  return fields.map((field) => (isSettled(field) ? { ...field, value: settled.values[field.dataKey] } : field));
};

/** Stores the entered values, so that the user can go back and correct a reading without losing them or being asked. */
export function useStoreValues(form: Form, id: Id, isOk: Verdict, isOn = true): void {
  useEffect(() => {
    if (!isOn) return undefined;
    return form.subscribe(() => {
      if (!form.isChanged()) return;
      const values = Object.fromEntries(form.fields.map(({ dataKey, value }) => [dataKey, value ?? null]));
      LocalDataCacheProject.setProjectData(KEY, { id, isOk, values } satisfies Settled);
      form.markSaved();
    });
  }, [form, id, isOk, isOn]);
}

/** Call this when the bill was submitted or deleted. */
export const clearEnteredValues = (): void => LocalDataCacheProject.setProjectData(KEY, null);
