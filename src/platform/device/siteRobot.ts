import { NativeEventEmitter, type NativeModule, TurboModuleRegistry } from 'react-native';
import { t } from '#/core/i18n';
import { Unavailable } from '../unavailable';

type Calls = Record<string, ((...args: unknown[]) => Promise<unknown>) | undefined>;

/** Comes with builds that hold the maker's own software. */
const robot = () => TurboModuleRegistry.get('RNWifiRobot') as (NativeModule & Calls) | null;

/** Calls a function of the scanning robot. */
export const callRobot = async (name: string, ...args: unknown[]): Promise<unknown> => {
  const call = robot()?.[name];
  if (!call) throw new Unavailable(t('未安装机器人组件'));
  return call(...args);
};

/** Hears what the robot says of itself, until the result is called. */
export const onRobotState = (hear: (state: Record<string, unknown>) => void): (() => void) => {
  const source = robot();
  if (!source) throw new Unavailable(t('未安装机器人组件'));
  const heard = new NativeEventEmitter(source).addListener('robotStateChanged', hear as never);
  return () => heard.remove();
};
