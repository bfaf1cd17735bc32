import type { Size } from './Sheet';

/** Of the longer side; drawings in metres would be too small to tell places in them. */
const least = 1000;

/**
 * How large a drawing is that names no size of its own. Each browser makes up another one, and a place that was told in
 * it would lie elsewhere on the next device.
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
