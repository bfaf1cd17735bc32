export type Settings = Record<string, unknown>;

export const isSettings = (value: unknown): value is Settings =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const asSettings = (value: unknown): Settings => (isSettings(value) ? value : {});

const shape = (value: unknown): string => (Array.isArray(value) ? 'list' : isSettings(value) ? 'record' : 'plain');

/** Returns those entries of a layer that match the default's type, because readers rely on a list or a record. */
const usableEntries = (section: Settings, given: unknown): Settings =>
  Object.fromEntries(
    Object.entries(asSettings(given)).filter(
      ([entry, value]) => !(entry in section) || shape(value) === shape(section[entry]),
    ),
  );

/**
 * Merges layers of settings into the defaults. Later layers override earlier ones. Sections are merged one level deep:
 * an entry in a layer replaces the whole entry. Values of another type than the default and unknown fields are ignored.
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

/** Module, section, entry. An entry that differs is stored whole, because reading also replaces it whole. */
const entryDepth = 3;

/** Returns the differences between a configuration and the defaults. */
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
