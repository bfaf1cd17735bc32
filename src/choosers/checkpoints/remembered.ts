import { type Id, sameId } from '#/core/ids';
import { LocalDataCacheModule } from '#/core/kept/localDataCache';

/** How many are remembered. */
const MANY = 4;

interface Item {
  id?: Id;
}

/** What forms were about last, the newest first: mostly the next one is about something near. */
const idsOf = (catalogue: string): readonly Id[] => LocalDataCacheModule.getModuleData('lastUsed', catalogue, []);

export const lastUsedIn = <Found extends Item>(catalogue: string, items: readonly Found[]): Found[] =>
  idsOf(catalogue).flatMap((id) => items.find((item) => sameId(item.id, id)) ?? []);

export const rememberUsed = (catalogue: string, chosen: readonly Item[]): void => {
  const ids = chosen.flatMap(({ id }) => id ?? []);
  const others = idsOf(catalogue).filter((one) => !ids.some((id) => sameId(id, one)));
  LocalDataCacheModule.setModuleData('lastUsed', catalogue, [...ids, ...others].slice(0, MANY));
};
