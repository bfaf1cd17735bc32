import { type Id, sameId } from '#/core/ids';
import { LocalDataCacheModule } from '#/core/kept/localDataCache';

/** How many choices are shown. More are remembered, because several catalogues may share a name. */
const SHOWN = 4;
const REMEMBERED = 40;

interface Item {
  id?: Id;
}

/** The last choices, newest first. The next form is often about something similar. */
const idsOf = (catalogue: string): readonly Id[] => LocalDataCacheModule.getModuleData('lastUsed', catalogue, []);

export const lastUsedIn = <Found extends Item>(catalogue: string, items: readonly Found[]): Found[] =>
  idsOf(catalogue)
    .flatMap((id) => items.find((item) => sameId(item.id, id)) ?? [])
    .slice(0, SHOWN);

export const rememberUsed = (catalogue: string, chosen: readonly Item[]): void => {
  const ids = chosen.flatMap(({ id }) => id ?? []);
  const others = idsOf(catalogue).filter((one) => !ids.some((id) => sameId(id, one)));
  LocalDataCacheModule.setModuleData('lastUsed', catalogue, [...ids, ...others].slice(0, REMEMBERED));
};
