import { useEffect, useState } from 'react';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { type DeviceTurn, onDeviceTurn } from '#/platform/window/deviceTurn';
import type { QuarterTurn } from './placement';

const turns: Record<DeviceTurn, QuarterTurn> = { PORTRAIT: 0, 'LANDSCAPE-LEFT': 1, 'LANDSCAPE-RIGHT': -1 };

/** Quarter turns that keep content upright while the page itself does not turn with the device. */
export function useDeviceTurn(): QuarterTurn {
  const [turn, setTurn] = useState<QuarterTurn>(0);
  useEffect(() => onDeviceTurn((now) => setTurn(turns[now])), []);
  return turn;
}

/** The same for the camera's icons and watermark, which turn only if the tenant's settings say so. */
export function useQuarterTurn(): QuarterTurn {
  const turn = useDeviceTurn();
  return TenantCustomConfig.commonCustomConfig().visionConfig.landscape ? turn : 0;
}
