/*
 * Replaces the robot in browsers: a call returns a rejected promise, whereas subscribing throws at
 * once, both with `Unavailable`.
 */
import { t } from '#/core/i18n';
import { Unavailable } from '../unavailable';

export const callRobot = async (_name: string, ..._args: unknown[]): Promise<unknown> => {
  throw new Unavailable(t('未安装机器人组件'));
};

export const onRobotState = (_hear: (state: Record<string, unknown>) => void): (() => void) => {
  throw new Unavailable(t('未安装机器人组件'));
};
