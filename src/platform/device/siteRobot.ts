import { t } from '#/core/i18n';
import { makerModule } from '../internal/makerModule';

const robot = makerModule('RNWifiRobot', () => t('未安装机器人组件'));

/** Calls a function of the scanning robot. */
export const callRobot = robot.call;

/** Calls `listener` with each state that the robot reports. Returns the function that unsubscribes. */
export const onRobotState = (listener: (state: Record<string, unknown>) => void) =>
  robot.listen('robotStateChanged', listener);
