import { picture, place } from './draw.mjs';
import { ink } from './palette.mjs';


const gradient = (id, from, to) =>
  `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`;

/** A row of buildings and a crane, standing on `ground`. */
function skyline(width, ground, unit, colour, opacity) {
  const heights = [3, 5, 4, 7, 5, 8, 4, 6, 3, 7, 5, 4];
  let body = '';
  for (let x = 0, i = 0; x < width; x += unit * 2.2, i++) {
    const height = heights[i % heights.length] * unit;
    body += `<rect x="${x}" y="${ground - height}" width="${unit * 2}" height="${height}" rx="${unit * 0.15}"/>`;
  }
  const mast = width * 0.68;
  const top = ground - unit * 11;
  body += `<path d="M${mast} ${ground}V${top}M${mast - unit * 3} ${top + unit}H${mast + unit * 8}M${mast} ${top}l${unit * 7} ${unit}M${mast + unit * 6} ${top + unit}v${unit * 2.5}" fill="none" stroke="${colour}" stroke-width="${unit * 0.3}"/>`;
  return `<g fill="${colour}" opacity="${opacity}">${body}</g>`;
}

const wave = (width, y, depth, height, fill) =>
  `<path d="M0 ${y}C${width * 0.25} ${y - depth} ${width * 0.35} ${y + depth} ${width * 0.6} ${y}S${width * 0.9} ${y - depth} ${width} ${y}V${height}H0z" fill="${fill}"/>`;

const headerBand = picture(
  375,
  164,
  `${skyline(375, 164, 9, '#fff', 0.1)}${wave(375, 120, 26, 164, 'rgba(255,255,255,.07)')}`,
  2,
);

/** The client's mark: two towers on one ground. */
const mark = (x, y, size, colour) =>
  `<g transform="translate(${x} ${y}) scale(${size / 48})" fill="none" stroke="${colour}" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"><path d="M3 43h42M9 43V15l15-9v37M24 20h15v23"/><path d="M16.5 21v.01M16.5 32v.01M31.5 29v.01M31.5 36v.01"/></g>`;

/**
 * A tower whose 32 floors stand between 39.5 and 111.5 above the foot of a tile 134 high. The masks lie over it: what is
 * not built yet turns pale, what no floor reaches vanishes.
 */
const floors = Array.from({ length: 16 }, (_, row) => 24 + row * 4.5);
const tower = picture(
  68,
  114,
  `<defs>${gradient('g', '#3D93FF', '#006BF1')}</defs><rect x="17" y="22.5" width="34" height="72" fill="url(#g)"/><g fill="#fff" opacity=".7">${floors.map((y) => [20, 26, 32, 38, 44].map((x) => `<rect x="${x}" y="${y}" width="4" height="2.2"/>`).join('')).join('')}</g><rect x="4" y="94.5" width="60" height="3" rx="1.5" fill="#7D8797"/>`,
  3,
);

const photoGround = (width, height, glyph, scale, colour = '#A9B4C4') => {
  const size = Math.min(width, height) * 0.42;
  return picture(
    width,
    height,
    `<rect width="${width}" height="${height}" fill="#EEF1F5"/>${place(glyph, { x: (width - size) / 2, y: (height - size) / 2, size, colour, stroke: 1.5 })}`,
    scale,
  );
};

/** File name without ending → drawing. */
export const pictures = {
  // Grounds of headers and cards
  icon_main_top_bg: headerBand,
  icon_main_top_bg_pmqo: headerBand,
  blue_icon_main_top_bg: picture(
    375,
    240,
    `<defs>${gradient('g', '#006BF1', '#F4F9FF')}</defs><rect width="375" height="240" fill="url(#g)"/>${skyline(375, 170, 9, '#fff', 0.12)}`,
    2,
  ),
  white_icon_main_top_bg: picture(
    375,
    240,
    `<defs>${gradient('g', '#ffffff', '#F4F4F4')}</defs><rect width="375" height="240" fill="url(#g)"/>${skyline(375, 170, 9, '#006BF1', 0.05)}`,
    2,
  ),
  icon_main_sets_bg: picture(196, 114, skyline(196, 114, 7, '#fff', 0.18), 2),
  icon_mine_wave: picture(
    375,
    280,
    `${wave(375, 210, 40, 280, 'rgba(255,255,255,.10)')}${wave(375, 235, -30, 280, 'rgba(255,255,255,.14)')}<circle cx="320" cy="50" r="70" fill="rgba(255,255,255,.05)"/>`,
    2,
  ),
  icon_vomal_ren_wu_bg: picture(
    351,
    96,
    `<rect width="351" height="96" rx="8" fill="#E3EFFF"/><circle cx="296" cy="48" r="86" fill="#D6E7FF"/>${place('clipboard-list', { x: 256, y: 12, size: 76, colour: 'rgba(0,107,241,.16)', stroke: 1.6 })}`,
    2,
  ),
  icon_participant_bg: picture(
    160,
    120,
    `<rect x="1" y="1" width="158" height="118" rx="10" fill="#F5F8FD" stroke="#DCE6F5" stroke-width="1.5"/>`,
    2,
  ),
  icon_measurement_participant_selected: picture(24, 24, `<path d="M0 0h24v24z" fill="${ink.primary}"/>`, 3),
  icon_clockin_circle_bg: picture(
    160,
    160,
    `<defs>${gradient('g', '#3D93FF', '#006BF1')}</defs><circle cx="80" cy="80" r="79" fill="#006BF1" opacity=".14"/><circle cx="80" cy="80" r="68" fill="url(#g)"/>`,
    2,
  ),
  icon_clockin_bottom_bg: picture(375, 130, skyline(375, 130, 9, '#006BF1', 0.12), 2),

  // How high a building stands
  icon_building_all: tower,
  icon_building_mask: picture(68, 82, '<rect width="68" height="82" fill="#fff" opacity=".78"/>', 3),
  icon_building_mask_top: picture(36, 101, '<rect width="36" height="101" fill="#fff"/>', 3),

  // Illustrations
  // The white inside of the cloud would cover the arrow, so the lines are drawn once more.
  icon_offline_manage_bg: picture(
    375,
    160,
    `<rect width="375" height="160" fill="#EAF3FF"/>${skyline(375, 160, 8, '#006BF1', 0.08)}${['#fff', 'none'].map((fill) => place('cloud-download', { x: 142, y: 24, size: 92, colour: ink.primary, stroke: 1.4, fill })).join('')}`,
    2,
  ),
  icon_update_tip_header: picture(
    311,
    196,
    `<defs>${gradient('g', '#00A1F9', '#006CF2')}</defs><path d="M0 12A12 12 0 0 1 12 0h287a12 12 0 0 1 12 12v150q-155 50-311 0z" fill="url(#g)"/>${skyline(311, 166, 8, '#fff', 0.1)}${place('rocket', { x: 109, y: 38, size: 92, stroke: 1.4 })}`,
    2,
  ),
  icon_project_under_construction: picture(
    303,
    210,
    `<defs>${gradient('g', '#DCEBFF', '#F4F9FF')}</defs><rect width="303" height="210" rx="16" fill="url(#g)"/>${skyline(303, 210, 11, '#2F7BF5', 0.35)}`,
    1,
  ),
  icon_measure_guide_holder: picture(
    300,
    220,
    `<rect x="60" y="10" width="180" height="200" rx="14" fill="none" stroke="#fff" stroke-width="3" stroke-dasharray="8 7"/>${place('ruler-dimension-line', { x: 100, y: 34, size: 100, stroke: 1.3 })}${place('pointer', { x: 150, y: 130, size: 62, stroke: 1.6 })}`,
    2,
  ),

  // Stand-ins for photos
  icon_default_image: photoGround(80, 80, 'image', 2),
  icon_add_picture: photoGround(80, 80, 'image-plus', 2, '#4E5969'), // It can be pressed.
  icon_process_default_image: photoGround(92, 68, 'image', 2),
  icon_credential_default_cert_image: photoGround(120, 80, 'id-card', 2),
  icon_credential_no_image: photoGround(120, 80, 'image-off', 2),
  icon_credential_head_default_image: photoGround(87, 116, 'user-round', 2),
  icon5_user_avatar: picture(
    90,
    90,
    `<clipPath id="c"><circle cx="45" cy="45" r="45"/></clipPath><g clip-path="url(#c)"><rect width="90" height="90" fill="#DCE8FA"/><circle cx="45" cy="36" r="16" fill="#8FAFDD"/><ellipse cx="45" cy="82" rx="30" ry="24" fill="#8FAFDD"/></g>`,
    2,
  ),

  // The client itself
  icon_logo: picture(
    96,
    96,
    `<defs>${gradient('g', '#3D93FF', '#006BF1')}</defs><rect width="96" height="96" rx="22" fill="url(#g)"/>${mark(20, 18, 56, '#fff')}`,
    2,
  ),
};

/** Pictures that the build takes from settings, so that the client never looks them up by name. */
export const buildPictures = {
  app_icon: picture(
    1024,
    1024,
    `<defs>${gradient('g', '#3D93FF', '#006BF1')}</defs><rect width="1024" height="1024" fill="url(#g)"/>${mark(232, 208, 560, '#fff')}`,
  ),
  app_icon_foreground: picture(1024, 1024, mark(312, 300, 400, '#fff')),
  splash: picture(
    512,
    512,
    `<defs>${gradient('g', '#3D93FF', '#006BF1')}</defs><rect x="96" y="96" width="320" height="320" rx="72" fill="url(#g)"/>${mark(162, 154, 188, '#fff')}`,
  ),
  favicon: picture(
    48,
    48,
    `<defs>${gradient('g', '#3D93FF', '#006BF1')}</defs><rect width="48" height="48" rx="11" fill="url(#g)"/>${mark(9, 7, 30, '#fff')}`,
  ),
};
