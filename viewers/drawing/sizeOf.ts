import type { Size } from './Sheet';

/** Minimum length of the longer side. Otherwise drawings in metres would be too small for exact places. */
const least = 1000;

/**
 * Returns the size of a drawing that does not define one. Browsers would each choose a different size, and places would
 * differ between devices.
 */
export function sizeOf(text: string): Size | undefined {
  const [root = ''] = text.match(/<svg\b[^>]*>/) ?? [];
  const read = (name: string) => root.match(new RegExp(`\\s${name}\\s*=\\s*["']([^"']*)`))?.[1]?.trim() ?? '';
  if (['width', 'height'].every((name) => /^[\d.]+\s*[a-z]*$/i.test(read(name)))) return undefined;
  const [, , width = 0, height = 0] = read('viewBox')
    .split(/[\s,]+/)
    .map(Number);
  if (!(width > 0 && height > 0)) return undefined;
  const scale = Math.max(1, least / Math.max(width, height));
  return { width: width * scale, height: height * scale };
}
