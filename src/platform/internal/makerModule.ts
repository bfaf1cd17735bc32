import { NativeEventEmitter, type NativeModule, TurboModuleRegistry } from 'react-native';
import { Unavailable } from '../unavailable';
import type { MakerModule } from './makerModuleType';

type Calls = Record<string, ((...args: unknown[]) => Promise<unknown>) | undefined>;

/**
 * Gives access to an SDK that the maker of a device provides. In builds without it, calls fail with the message of
 * `missing`.
 */
export const makerModule = (module: string, missing: () => string): MakerModule => {
  const installed = () => TurboModuleRegistry.get(module) as (NativeModule & Calls) | null;
  return {
    isInstalled: () => !!installed(),
    call: async (name, ...args) => {
      const call = installed()?.[name];
      if (!call) throw new Unavailable(missing());
      return call(...args);
    },
    listen: (event, listener) => {
      const source = installed();
      if (!source) throw new Unavailable(missing());
      const subscription = new NativeEventEmitter(source).addListener(event, listener as never);
      return () => subscription.remove();
    },
  };
};
