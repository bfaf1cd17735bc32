import type { Context } from '../context';
import { dictionaries } from '../data/dictionaries';
import type { DictionaryEntry } from '../data/features';
import { need, save } from '../recordLists';
import { Refusal } from '../refusal';
import { get, post } from '../router';

function entries(context: Context): DictionaryEntry[] {
  const entityType = context.query('entityType');
  if (!entityType) throw new Refusal(400, '缺少必填字段：entityType');
  const all = context.state.of(dictionaries);
  all[entityType] ??= [];
  return all[entityType];
}

interface Related {
  /** Filters the entries by their relation to other entries, including the children of those. */
  relationFilter?: { entityPropType: string; relationEntityIds: (number | string)[]; relationEntityType: string };
}

const propOf = (one: DictionaryEntry, name: string) => String((one.props as Record<string, unknown>)?.[name] ?? '');

function search(context: Context) {
  const { relationFilter } = context.request.body.length ? context.body<Related>() : {};
  if (!relationFilter) return entries(context);
  const { entityPropType, relationEntityIds, relationEntityType } = relationFilter;
  const related = new Set(relationEntityIds.map(String));
  // Parents come before their children in the list, so one pass finds all levels.
  for (const one of context.state.of(dictionaries)[relationEntityType] ?? [])
    if (related.has(propOf(one, 'parentId'))) related.add(String(one.id));
  return entries(context).filter((one) => related.has(propOf(one, entityPropType)));
}

function entry(context: Context) {
  const found = need(entries(context), context.param('id'));
  return { props: { name: found.name ?? '' }, ...found };
}

function add(context: Context) {
  const id = context.newId();
  save(entries(context), { ...context.body<Record<string, unknown>>(), id });
  return { id };
}

const root = '/basis/masterData/basicData';

export const routes = [
  get(`${root}/query`, entries),
  post(`${root}/query`, search),
  post(`${root}/flatJson/list`, entries),
  post(`${root}/flatJson/query`, entries),
  get(`${root}/:id`, entry),
  post(root, add),
];
