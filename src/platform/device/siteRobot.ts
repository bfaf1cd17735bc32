import { t } from '#/core/i18n';
import { makerModule } from '../internal/makerModule';

const robot = makerModule('RNWifiRobot', () => t('未安装机器人组件'));

/** Calls a function of the scanning robot. */
export const callRobot = robot.call;

/** Hears what the robot says of itself, until the result is called. */
export const onRobotState = (hear: (state: Record<string, unknown>) => void) => robot.hear('robotStateChanged', hear);
