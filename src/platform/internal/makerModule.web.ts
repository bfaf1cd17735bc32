import { Unavailable } from '../unavailable';
import type { MakerModule } from './makerModuleType';

/** Browsers cannot use the SDKs of device makers. */
export const makerModule = (_module: string, missing: () => string): MakerModule => ({
  isInstalled: () => false,
  call: async () => {
    throw new Unavailable(missing());
  },
  listen: () => {
    throw new Unavailable(missing());
  },
});
