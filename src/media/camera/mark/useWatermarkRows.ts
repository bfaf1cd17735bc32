/*
 * Computes the watermark rows at once and then every second, and asks for place and weather if a
 * row needs them.
 */
import { useCallback, useEffect, useState } from 'react';
import { WaterMarkManager, type WatermarkData, watermarkRows } from '#/services/photoWatermark';
import type { WatermarkContent } from '#/services/photoWatermark/api';

const sameRows = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

/** The lines of the watermark. Time, weather and place are updated while the camera is open. */
export function useWatermarkRows(items: readonly WatermarkContent[], data?: WatermarkData) {
  const [rows, setRows] = useState(() => watermarkRows(items, data));
  const renew = useCallback(() => {
    const now = watermarkRows(items, data);
    // Keeping the old array avoids a render, and VisionWaterMarkView reuses its captured picture
    // only while the array is the same.
    setRows((shown) => (sameRows(shown, now) ? shown : now));
  }, [items, data]);

  useEffect(() => {
    renew();
    const timer = setInterval(renew, 1000);
    return () => clearInterval(timer);
  }, [renew]);

  // As a boolean, it does not repeat the request each time a text changes.
  const asksForPlace = rows.some(({ code }) => code === 'weather' || code === 'shoot_address');
  useEffect(() => {
    if (!asksForPlace) return;
    WaterMarkManager.updateAddressAndWeather().catch((error) => console.log('updateAddressAndWeather', String(error)));
  }, [asksForPlace]);
  return rows;
}
