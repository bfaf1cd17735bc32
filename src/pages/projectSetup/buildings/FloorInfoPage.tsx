/*
 * Shows the form for one floor, which creates it, updates it or deletes it depending on whether
 * the route carries an item. An existing floor is looked up in the newly loaded floors of its
 * building, while a new one starts from an empty record. Both ways of saving go through save,
 * whose result is handed back to the step page.
 */
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { perform, StepPage, type StepPageProps } from '#/records';
import { createFloor, deleteFloors, getFloorList, type SetupFloor, updateFloor } from '#/services/projectSetup';
import { codeAndName } from '../codeAndName';
import type { SetupParams } from '../params';

/** The form for a new or an existing floor. */
export default function FloorInfoPage({
  navigation,
  route,
}: StepPageProps<SetupParams & { buildId: Id; item?: SetupFloor }>) {
  const { projectId, tenantId, buildId, item } = route.params;
  // The submit key goes along only with a creation. An update already names its floor by id.
  const save = (values: object, submitKey: string) =>
    item
      ? perform(() => updateFloor(projectId, values, tenantId, buildId, item.id), {
          busy: t('...'),
          done: t('更新楼层成功'),
          failed: t('保存失败'),
        })
      : perform(() => createFloor(projectId, values, tenantId, buildId, submitKey), {
          busy: t('...'),
          done: t('楼层创建成功'),
          failed: t('保存失败'),
        });
  return (
    <StepPage<Partial<SetupFloor>>
      navigation={navigation}
      route={route}
      title={t('楼层详情')}
      question={item ? 'editing' : 'creating'}
      isShared={!!item}
      load={async () =>
        item ? (await getFloorList(tenantId, projectId, buildId)).find(({ id }) => sameId(id, item.id)) : {}
      }
      fields={(_form, { code, name }) => codeAndName({ code: t('楼层编码'), name: t('楼层名称') }, { code, name })}
      send={(values, _item, submitKey) => save(values, submitKey)}
      buttons={({ close }) => {
        const saving = { text: t('保存'), tone: 'main' } as const;
        // A new floor has nothing to delete yet, so saving is its only button.
        if (!item) return [saving];
        const remove = async () => {
          const texts = { busy: t('...'), done: t('楼层删除成功'), failed: t('删除失败') };
          // The request takes a list of ids, hence the array for a single floor. The form closes
          // only if the deletion succeeded, so after a failure it remains open.
          if (await perform(() => deleteFloors(tenantId, projectId, buildId, [item.id]), texts)) close();
        };
        const question = {
          title: t('楼层及其信息将被删除'),
          text: `“${item.name}”\n${t('信息删除后将不可恢复，确定删除吗？')}`,
          confirm: t('删除'),
        };
        return [{ text: t('删除'), tone: 'danger', question, onPress: () => void remove() }, saving];
      }}
    />
  );
}
