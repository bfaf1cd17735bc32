import { useEffect } from 'react';
import { type Id, sameId } from '#/core/ids';
import { LocalDataCacheProject } from '#/core/kept/localDataCache';
import type { Field, Form, Values } from '#/forms/engine';
import type { Verdict } from '#/services/measurement';

const KEY = 'measurementResult';

interface Settled {
  /** Of the bill, or of its review. */
  id: Id;
  isOk: Verdict;
  values: Values;
}

const read = (): Settled | null => LocalDataCacheProject.getProjectData<Settled | null>(KEY, null);

/** Fields that begin with what was settled before. Whether something has to be mended follows another verdict anew. */
export const withSettled = (id: Id, isOk: Verdict, fields: Field[]): Field[] => {
  const settled = read();
  if (!settled || !sameId(settled.id, id)) return fields;
  const isOpen = ({ dataKey }: Field) => dataKey === 'deadline' && settled.isOk !== isOk;
  // Null stands for what was emptied.
  const isSettled = (field: Field) => settled.values[field.dataKey] !== undefined && !isOpen(field);
  return fields.map((field) => (isSettled(field) ? { ...field, value: settled.values[field.dataKey] } : field));
};

/** Whoever goes back from a result to correct a reading loses nothing of it, and is not asked. */
export function useSettling(form: Form, id: Id, isOk: Verdict, isOn = true): void {
  useEffect(() => {
    if (!isOn) return undefined;
    return form.subscribe(() => {
      if (!form.isChanged()) return;
      const values = Object.fromEntries(form.fields.map(({ dataKey, value }) => [dataKey, value ?? null]));
      LocalDataCacheProject.setProjectData(KEY, { id, isOk, values } satisfies Settled);
      form.settle();
    });
  }, [form, id, isOk, isOn]);
}

/** The bill is submitted or gone. */
export const forgetSettled = (): void => LocalDataCacheProject.setProjectData(KEY, null);
