import { exact } from '../judging';

/** What a measuring device tells; without a unit the value is in metres. */
export interface DeviceReading {
  value: number;
  unit?: string;
}

interface Unit {
  names: string[];
  inMetre: number;
  /** As exact as the devices measure. */
  decimals?: number;
}

const units: Unit[] = [
  { names: ['μm', 'µm', 'um'], inMetre: 1e6, decimals: 0 },
  { names: ['mm', '㎜'], inMetre: 1000, decimals: 1 },
  { names: ['cm', '㎝'], inMetre: 100, decimals: 2 },
  { names: ['m'], inMetre: 1 },
];

const unitOf = (text: string) => units.find(({ names }) => names.some((name) => text.includes(name)));

/** The device's reading in the unit in which the item is measured, as the user would type it. */
export const readingIn = (unit: string, { value, unit: own = 'm' }: DeviceReading): string => {
  const [from, to] = [unitOf(own), unitOf(unit)];
  // Angles and the like: what cannot be converted is taken as it comes.
  if (!from || !to) return String(value);
  const converted = exact((value / from.inMetre) * to.inMetre);
  return to.decimals === undefined ? String(converted) : converted.toFixed(to.decimals).replace(/\.0+$/, '');
};
