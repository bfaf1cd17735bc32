import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { ink } from './palette.mjs';

const glyphs = join(dirname(createRequire(import.meta.url).resolve('lucide-static/package.json')), 'icons');

/** The drawing inside a line icon, without its frame. */
const shapes = (glyph) => readFileSync(join(glyphs, `${glyph}.svg`), 'utf8').match(/<svg[^>]*>([\s\S]*)<\/svg>/)[1];

const pen = (colour, stroke, fill = 'none') =>
  `fill="${fill}" stroke="${colour}" stroke-width="${stroke}" stroke-linecap="round" stroke-linejoin="round"`;

/** A line icon as part of a larger drawing. */
export const place = (glyph, { x, y, size, colour = ink.white, stroke = 2, fill = 'none' }) =>
  `<g transform="translate(${x} ${y}) scale(${size / 24})" ${pen(colour, stroke, fill)}>${shapes(glyph)}</g>`;

/** A picture drawn in its own units and stored `scale` times as large. */
export const picture = (width, height, body, scale = 1) => ({
  width: Math.round(width * scale),
  height: Math.round(height * scale),
  svg: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * scale}" height="${height * scale}">${body}</svg>`,
});

/** One line icon. `box` cuts the free space away where a page draws it flat, as ticks and arrows are. */
export function line(glyph, colour = ink.gray, { box = [0, 0, 24, 24], stroke = 2, fill = 'none', size = 96 } = {}) {
  const [x, y, width, height] = box;
  const scale = size / Math.max(width, height);
  const body = `<svg viewBox="${x} ${y} ${width} ${height}" width="${width}" height="${height}"><g ${pen(colour, stroke, fill)}>${shapes(glyph)}</g></svg>`;
  return picture(width, height, body, scale);
}

const shade = (colour, id) =>
  `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${colour}" stop-opacity=".82"/><stop offset="1" stop-color="${colour}"/></linearGradient>`;

/** The icon of an application: white lines on a coloured tile. */
export const tile = (glyph, colour) =>
  picture(
    60,
    60,
    `<defs>${shade(colour, 'g')}</defs><rect x="2" y="2" width="56" height="56" rx="16" fill="#fff"/><rect x="2" y="2" width="56" height="56" rx="16" fill="url(#g)"/>${place(glyph, { x: 15, y: 15, size: 30, stroke: 1.8 })}`,
    2.4,
  );

/** A white line icon on a coloured disc. */
export const disc = (glyph, colour, { inner = 14, tint = ink.white, stroke = 2.4 } = {}) =>
  picture(
    24,
    24,
    `<circle cx="12" cy="12" r="11" fill="${colour}"/>${place(glyph, { x: (24 - inner) / 2, y: (24 - inner) / 2, size: inner, colour: tint, stroke })}`,
    4,
  );

/** A filled mark whose sign is cut out, so that it keeps its shape when tinted. */
export const cutOut = (glyph, colour) =>
  picture(
    24,
    24,
    `<mask id="m"><rect width="24" height="24" fill="#fff"/>${place(glyph, { x: 5, y: 5, size: 14, colour: '#000', stroke: 3 })}</mask><circle cx="12" cy="12" r="11" fill="${colour}" mask="url(#m)"/>`,
    4,
  );

export const ring = (colour, dot = false) =>
  picture(
    24,
    24,
    `<circle cx="12" cy="12" r="10" fill="none" stroke="${colour}" stroke-width="2"/>${dot ? `<circle cx="12" cy="12" r="5.5" fill="${colour}"/>` : ''}`,
    4,
  );

/** A filled triangle; `turn` in degrees from "down". */
export const triangle = (colour, turn = 0) =>
  picture(24, 24, `<path d="M4 8h16l-8 9z" fill="${colour}" stroke="${colour}" stroke-width="2" stroke-linejoin="round" transform="rotate(${turn} 12 12)"/>`, 3);

/** A sheet of paper with a coloured label, for a file of one kind. */
export const sheet = (label, colour) =>
  picture(
    42,
    42,
    `<path d="M9 2h17l8 8v27a3 3 0 0 1-3 3H9a3 3 0 0 1-3-3V5a3 3 0 0 1 3-3z" fill="${colour}" opacity=".16"/><path d="M26 2l8 8h-6a2 2 0 0 1-2-2z" fill="${colour}" opacity=".55"/><rect x="2" y="20" width="30" height="13" rx="3" fill="${colour}"/><text x="17" y="29.6" text-anchor="middle" font-family="DejaVu Sans, Arial, sans-serif" font-weight="700" font-size="${label.length > 3 ? 8 : 9}" fill="#fff">${label}</text>`,
    3,
  );

/** A sheet of paper with a sign, for files that are known by what they show. */
export const signSheet = (glyph, colour) =>
  picture(
    42,
    42,
    `<path d="M9 2h17l8 8v27a3 3 0 0 1-3 3H9a3 3 0 0 1-3-3V5a3 3 0 0 1 3-3z" fill="${colour}" opacity=".16"/><path d="M26 2l8 8h-6a2 2 0 0 1-2-2z" fill="${colour}" opacity=".55"/>${place(glyph, { x: 10, y: 14, size: 20, colour })}`,
    3,
  );

/** The picture of a view without content: a quiet drawing on a pale ground. */
export const emptyView = (glyph, mark = '') =>
  picture(
    96,
    72,
    `<ellipse cx="48" cy="62" rx="38" ry="6" fill="#E6EBF3"/><rect x="22" y="8" width="52" height="48" rx="8" fill="#EEF3FB"/><rect x="22" y="8" width="52" height="48" rx="8" fill="none" stroke="#C3D0E4" stroke-width="1.5"/>${place(glyph, { x: 33, y: 17, size: 30, colour: '#7F93B2', stroke: 1.6 })}${mark && `<circle cx="74" cy="52" r="10" fill="#fff"/>${place(mark, { x: 66, y: 44, size: 16, colour: '#7F93B2', stroke: 2.2 })}`}<circle cx="14" cy="22" r="3" fill="#DCE6F5"/><circle cx="84" cy="14" r="4" fill="#DCE6F5"/>`,
    3,
  );
