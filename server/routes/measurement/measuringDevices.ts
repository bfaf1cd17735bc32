/*
 * Lists measuring devices by type for members of one tenant; others get an empty list.
 */
import type { Context } from '../../context';
import { measuringDevices } from '../../data/measurement/measuringDevices';
import { get } from '../../router';

/** The devices of the given types, or all. */
function list(context: Context) {
  if (context.member.tenantId !== '101') return [];
  // Splitting an empty text gives one empty code, which must go for "all" to work.
  const types = context.query('deviceTypeCodes').split(',').filter(Boolean);
  return context.state
    .of(measuringDevices)
    .filter(({ deviceTypeCode }) => types.length === 0 || types.includes(deviceTypeCode));
}

export const routes = [get('/app/devices', list)];
