/*
 * Asks for the number of floors above and below ground and creates them all in one request. The
 * building comes from the route and is used as the record of the form, so nothing is fetched.
 * Where the user goes after saving depends on whether the building is new.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import type { Field } from '#/forms/engine';
import { needed, textLine } from '#/forms/plainFields';
import { perform, StepPage, type StepPageProps } from '#/records';
import { createBetchFloor, type SetupBuilding } from '#/services/projectSetup';
import { missing } from '../codeAndName';
import type { SetupParams } from '../params';

interface Params extends SetupParams {
  buildItem: SetupBuilding;
  /** True if the building was just created. Its floors are shown next. */
  isNew?: boolean;
}

/**
 * Accepts whole numbers from 0 to 999. An empty text, 1.5, -2 and 1000 all get the message.
 */
const checkCount = (text: string) => (/^\d{1,3}$/.test(text) ? undefined : t('请填写整数'));

const count = (dataKey: string, title: string): Field =>
  needed(textLine(dataKey, { title, required: true, keyboardType: 'number-pad', check: checkCount }), missing());

/** Creates all floors of a building from two numbers. */
export default function FloorNumPage({ navigation, route }: StepPageProps<Params>) {
  const { projectId, tenantId, buildItem, isNew } = route.params;
  return (
    <StepPage
      navigation={navigation}
      route={route}
      title={t('快速创建楼层')}
      question="creating"
      load={async () => buildItem}
      head={({ name }) => [{ text: name }]}
      fields={() => [count('upNum', t('地上楼层')), count('downNum', t('地下楼层'))]}
      send={async ({ upNum, downNum }, { id }, submitKey) => {
        // The fields hold texts, so they are converted before adding: 18 above and 2 below give a
        // total of 20 with 2 underground, where joining the texts would give 182.
        const undergroundFloorNum = Number(downNum);
        const body = { totalFloorNum: Number(upNum) + undergroundFloorNum, undergroundFloorNum };
        const isMade = await perform(() => createBetchFloor(tenantId, projectId, id, body, submitKey), {
          busy: t('...'),
          done: t('楼层创建成功'),
          failed: t('保存失败'),
        });
        // Only a successful creation for a new building goes on to the list of floors. Otherwise
        // the plain result is returned.
        if (!isMade || !isNew) return isMade;
        return () => storage.replaceNext(navigation, 'FloorListPage', { projectId, tenantId, buildId: id });
      }}
      buttons={() => [{ text: t('确定'), tone: 'main' }]}
    />
  );
}
