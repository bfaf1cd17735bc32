/*
 * Shows the form for a building and saves it, with the item in the route parameters deciding
 * between editing and creating. When editing, the building is looked up in a newly loaded list, so
 * the fields do not start from the possibly outdated copy in the route. A successful creation
 * leads to the finish page, while an update just reports its result.
 */
import { formatDate, type Time, toDate } from '#/core/date';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { storage } from '#/core/session';
import type { Field } from '#/forms/engine';
import { dayLine } from '#/forms/plainFields';
import { perform, StepPage, type StepPageProps } from '#/records';
import { createBuild, getBuildingList, type SetupBuilding, updateBuild } from '#/services/projectSetup';
import { codeAndName } from '../codeAndName';
import type { SetupParams } from '../params';

/** The date without leading zeros in month and day. Empty if no day was chosen. */
const dayText = (day: unknown) => (day ? formatDate(day as Time, 'yyyy-MM-dd').replaceAll('-0', '-') : '');

const day = (dataKey: string, title: string, value?: number | string): Field => ({
  ...dayLine(dataKey, { title, value: value ? toDate(value)?.getTime() : undefined, canClear: true }),
  // The picker works with a time, but the body carries a text: 5 March 2024 becomes 2024-3-5. In
  // 2024-10-05 only the day changes, because the zero in 10 does not follow a hyphen.
  convert: (chosen) => ({ [dataKey]: dayText(chosen) }),
});

/** The form for a new or an existing building. */
export default function BuildCreatePage({ navigation, route }: StepPageProps<SetupParams & { item?: SetupBuilding }>) {
  const { projectId, tenantId, item } = route.params;
  return (
    <StepPage<Partial<SetupBuilding>>
      navigation={navigation}
      route={route}
      title={item ? t('编辑楼栋') : t('创建楼栋')}
      question={item ? 'editing' : 'creating'}
      isShared={!!item}
      load={async () =>
        item ? (await getBuildingList(tenantId, projectId)).find(({ id }) => sameId(id, item.id)) : {}
      }
      fields={(_form, { code, name, presaleTime, openingTime }) => [
        ...codeAndName({ code: t('楼栋编码'), name: t('楼栋名称') }, { code, name }),
        day('presaleTime', t('预售证获取日期'), presaleTime),
        day('openingTime', t('开盘日期'), openingTime),
      ]}
      send={async (values, _item, submitKey) => {
        // The order matters: the empty dates are defaults that the form values replace, and
        // projectId comes last so that no form value can override it.
        const body = { presaleTime: '', openingTime: '', ...values, projectId };
        // The result of perform serves only as a sign of success here, so create leaves the new
        // building in this object for the next page.
        const made = {} as { buildItem: SetupBuilding };
        if (item) {
          const texts = { busy: t('...'), done: t('更新楼栋成功'), failed: t('保存失败') };
          return perform(() => updateBuild(projectId, body, tenantId, item.id), texts);
        }
        const create = async () => {
          made.buildItem = await createBuild(projectId, body, tenantId, submitKey);
        };
        // There is no text for success, because the finish page announces it.
        const isMade = await perform(create, { busy: t('...'), failed: t('保存失败') });
        return (
          isMade && (() => storage.replaceNext(navigation, 'BuildCreateFinishPage', { projectId, tenantId, ...made }))
        );
      }}
      buttons={() => [{ text: t('保存'), tone: 'main' }]}
    />
  );
}
