/** The newest release, as described in the configuration of the platform. */
export interface VersionRecord {
  version?: string;
  versionCode?: number;
  /** The oldest release that can still be used. */
  minVersion?: string;
  minVersionCode?: number;
  /** Only offered to users who ask for updates. */
  nextVersion?: string;
  versionCode2?: number;
  versionInfo?: string;
  /** Address of the package to install. */
  url?: string;
  /** Address of a page or store with the new release. */
  url2?: string;
}

interface Build {
  version: string;
  code: number;
}

export type UpdateOption = 'force' | 'manual';

/** Negative if the first version is older. 0 if one of the texts is not a version. */
const compareVersions = (one: string, other: string): number => {
  const [left, right] = [one, other].map((version) => version.split('.').map((part) => Number.parseInt(part, 10)));
  if (!left || !right || [...left, ...right].some(Number.isNaN)) return 0;
  const length = Math.max(left.length, right.length);
  const differences = Array.from({ length }, (_, place) => (left[place] ?? 0) - (right[place] ?? 0));
  return differences.find((difference) => difference !== 0) ?? 0;
};

/** Whether this build must be replaced, can be replaced, or is new enough. */
export const updateOptionFor = (record: VersionRecord, build: Build, isAsked: boolean): UpdateOption | undefined => {
  const isOlderThan = (version?: string, code?: number) =>
    (!!version && compareVersions(build.version, version) < 0) || (code ?? 0) > build.code;
  if (isOlderThan(record.minVersion, record.minVersionCode)) return 'force';
  if (isOlderThan(record.version, record.versionCode)) return 'manual';
  return isAsked && isOlderThan(record.nextVersion, record.versionCode2) ? 'manual' : undefined;
};
