/*
 * Words the number of floors of a building, counting a missing list as 0.
 */
import { t } from '#/core/i18n';
import type { SetupBuilding } from '#/services/projectSetup';

export const floorsText = ({ floors = [] }: SetupBuilding): string =>
  t('已创建{{count}}个楼层', { count: floors.length });
