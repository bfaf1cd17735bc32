/*
 * Answers position and weather queries without calling an outside service. A position is checked
 * first, then shifted to map coordinates or answered with a fixed address. The adcode in that
 * address is the only one for which the forecast has entries.
 */
import type { Context } from '../../context';
import { Refusal } from '../../refusal';
import { get } from '../../router';
import { dayText } from '../../siteDays';

/** Longitude and latitude, in the format that the real service requires. */
function place(context: Context) {
  const [longitude, latitude] = context.query('location').split(',');
  // Demands exactly six decimals and no sign: 121.473701 passes, while 121.4737 and -0.100000 are
  // refused. A missing half is tested as an empty string and fails too.
  if (!/^\d+\.\d{6}$/.test(longitude ?? '') || !/^\d+\.\d{6}$/.test(latitude ?? '')) {
    throw new Refusal(400, '位置格式不正确');
  }
  return { longitude: Number(longitude), latitude: Number(latitude) };
}

/** Converts a GPS position to the coordinates of the map, which are slightly shifted. */
function convert(context: Context) {
  const { longitude, latitude } = place(context);
  return { locations: `${longitude + 0.0045},${latitude - 0.0019}` };
}

function addressOf(context: Context) {
  // Called only for its check of the position; the result is dropped.
  place(context);
  return { regeocode: { formatted_address: '上海市黄浦区人民大道', addressComponent: { adcode: '310101' } } };
}

function forecast(context: Context) {
  if (context.query('adcode') !== '310101') return { forecasts: [] };
  // Index 0 is today with 26 and 18 degrees; index 2, two days later, has 24 and 16.
  const days = ['晴', '多云', '小雨'].map((dayweather, index) => ({
    date: dayText(Date.now() + index * 86_400_000),
    dayweather,
    nighttemp: String(18 - index),
    daytemp: String(26 - index),
  }));
  return { forecasts: [{ casts: days }] };
}

export const routes = [
  get('/statistic/location/convert', convert),
  get('/statistic/location/regeo', addressOf),
  get('/statistic/weather', forecast),
  get('/construction-log/:projectId/weather', () => ({
    weather: '晴',
    highestTemperature: '26',
    lowestTemperature: '18',
  })),
];
