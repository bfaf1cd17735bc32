import { exact } from '#/core/constants/formats';

/** A reading of a measuring device. Without a unit, the value is in metres. */
export interface DeviceReading {
  value: number;
  unit?: string;
}

interface Unit {
  names: string[];
  inMetre: number;
  /** The precision of the devices. */
  decimals?: number;
}

const units: Unit[] = [
  { names: ['μm', 'µm', 'um', '微米'], inMetre: 1e6, decimals: 0 },
  { names: ['mm', '㎜', '毫米'], inMetre: 1000, decimals: 1 },
  { names: ['cm', '㎝', '厘米'], inMetre: 100, decimals: 2 },
  { names: ['m', '米'], inMetre: 1 },
];

/** Other units to which a device can be switched. */
const deviceUnits: Unit[] = [
  ...units,
  { names: ['in', 'inch', '"', '″'], inMetre: 1 / 0.0254 },
  { names: ['ft', 'feet', "'", '′'], inMetre: 1 / 0.3048 },
];

/**
 * Converts a device's reading to the unit of the item, as a text that the user could have typed. Returns undefined for
 * a length if the device's unit is unknown.
 */
export const readingIn = (unit: string, { value, unit: own = 'm' }: DeviceReading): string | undefined => {
  const from = deviceUnits.find(({ names }) => names.includes(own.toLowerCase()));
  const to = units.find(({ names }) => names.some((name) => unit.includes(name)));
  // Angles and other units are not converted.
  if (!to) return String(value);
  if (!from) return undefined;
  const converted = exact((value / from.inMetre) * to.inMetre);
  return to.decimals === undefined ? String(converted) : converted.toFixed(to.decimals).replace(/\.0+$/, '');
};
