const opacities = [50, 25, 10, 65, 85] as const;
export type Shades = Record<`primaryColor${(typeof opacities)[number]}`, string>;

/** Returns red, green and blue of "#abc", "#aabbcc", "rgb(…)" or "rgba(…)" with integers. */
function channels(colour: string): number[] | null {
  const hex = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(colour)?.[1];
  if (hex) {
    const digits = hex.length === 3 ? hex.replace(/./g, '$&$&') : hex;
    return [0, 2, 4].map((at) => Number.parseInt(digits.slice(at, at + 2), 16));
  }
  const numbers = colour.match(/\d+/g)?.map(Number) ?? [];
  const expected = colour.startsWith('rgba(') ? 4 : colour.startsWith('rgb(') ? 3 : -1;
  return numbers.length === expected ? numbers.slice(0, 3) : null;
}

/** Returns the translucent shades of a primary colour, or none if its format is not supported. */
export function makeThemeColors(colour: string): Partial<Shades> {
  const rgb = channels(colour);
  if (!rgb) return {};
  return Object.fromEntries(
    opacities.map((percent) => [`primaryColor${percent}`, `rgba(${rgb.join(', ')}, ${percent / 100})`]),
  );
}
