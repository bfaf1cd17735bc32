/*
 * Copies a chart onto a larger canvas, writes its title and period above it and returns a PNG data
 * URL.
 */
import type { ECharts } from 'echarts/core';

const SCALE = 2;
const HEAD = 64;

/** Returns the chart as a picture that includes its title and period. */
export function pictureOf(chart: ECharts, title: string, range: string): string {
  const drawing = chart.renderToCanvas({ pixelRatio: SCALE, backgroundColor: '#fff' });
  const canvas = document.createElement('canvas');
  canvas.width = drawing.width;
  // A chart 300 pixels high gives 600 + 128 = 728.
  canvas.height = drawing.height + HEAD * SCALE;
  const context = canvas.getContext('2d');
  if (!context) throw new Error('no canvas');
  context.fillStyle = '#fff';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.drawImage(drawing, 0, HEAD * SCALE);
  // Scaling starts after the chart is copied, because that already has double resolution. The text
  // below then uses ordinary pixels.
  context.scale(SCALE, SCALE);
  context.fillStyle = '#333';
  const family = getComputedStyle(document.body).fontFamily;
  context.font = `bold 17px ${family}`;
  context.fillText(title, 16, 28);
  context.font = `14px ${family}`;
  context.fillText(range, 16, 50);
  return canvas.toDataURL('image/png');
}
