export type Settings = Record<string, unknown>;

export const isSettings = (value: unknown): value is Settings =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const asSettings = (value: unknown): Settings => (isSettings(value) ? value : {});

const shape = (value: unknown): string => (Array.isArray(value) ? 'list' : isSettings(value) ? 'record' : 'plain');

/** What a layer gives for a section, but for text where readers rely on a list or a record, or the other way round. */
const usableEntries = (section: Settings, given: unknown): Settings =>
  Object.fromEntries(
    Object.entries(asSettings(given)).filter(
      ([entry, value]) => !(entry in section) || shape(value) === shape(section[entry]),
    ),
  );

/**
 * The defaults with the layers written over them, the last one winning. Sections are merged one level deep: what a layer
 * gives for one of their entries replaces the entry whole. Plain values count only when their kind is that of the
 * default, and what the defaults don't know is left out.
 */
export function mergeLayers(defaults: Settings, ...layers: unknown[]): Settings {
  const records = layers.map(asSettings);
  return Object.fromEntries(
    Object.entries(defaults).map(([field, value]) => {
      const given = records.map((layer) => layer[field]);
      return isSettings(value)
        ? [field, Object.assign({}, value, ...given.map((layer) => usableEntries(value, layer)))]
        : [field, given.findLast((candidate) => typeof candidate === typeof value) ?? value];
    }),
  );
}

/** Module, section, entry: an entry that differs is kept whole, since reading replaces it whole. */
const entryDepth = 3;

/** What a fetched configuration changes of the defaults. */
export function getDiff(settings: Settings, defaults: Settings, depth = entryDepth): Settings {
  const changed = Object.entries(settings).filter(
    ([key, value]) => JSON.stringify(value) !== JSON.stringify(defaults[key]),
  );
  return Object.fromEntries(
    changed.map(([key, value]) => {
      const standard = defaults[key];
      return depth > 1 && isSettings(value) && isSettings(standard)
        ? [key, getDiff(value, standard, depth - 1)]
        : [key, value];
    }),
  );
}
