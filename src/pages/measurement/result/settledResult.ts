import { useEffect } from 'react';
import { type Id, sameId } from '#/core/ids';
import type { Field, Form, Values } from '#/pages/common/forms/engine';
import { LocalDataCacheProject } from '#/services/localDataCache';

const KEY = 'measurementResult';

interface Settled {
  /** Of the bill, or of its review. */
  id: Id;
  values: Values;
}

const read = (): Settled | null => LocalDataCacheProject.getProjectData<Settled | null>(KEY, null);

/** Fields that begin with what was settled before. */
export const withSettled = (id: Id, fields: Field[]): Field[] => {
  const settled = read();
  if (!settled || !sameId(settled.id, id)) return fields;
  return fields.map((field) => ({ ...field, value: settled.values[field.dataKey] ?? field.value }));
};

/** Whoever goes back from a result to correct a reading loses nothing of it, and is not asked. */
export function useSettling(form: Form, id: Id, isOn = true): void {
  useEffect(() => {
    if (!isOn) return undefined;
    return form.subscribe(() => {
      if (!form.isChanged()) return;
      const values = Object.fromEntries(form.fields.map(({ dataKey, value }) => [dataKey, value]));
      LocalDataCacheProject.setProjectData(KEY, { id, values } satisfies Settled);
      form.settle();
    });
  }, [form, id, isOn]);
}

/** The bill is submitted or gone. */
export const forgetSettled = (): void => LocalDataCacheProject.setProjectData(KEY, null);
