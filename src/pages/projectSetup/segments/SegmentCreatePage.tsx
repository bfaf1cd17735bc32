import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { ChoiceRow } from '#/forms/choices/ChoiceRow';
import { ItemBlocksView } from '#/forms/choices/ItemBlocksView';
import type { Field } from '#/forms/engine';
import { needed } from '#/forms/plainFields';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import { perform, StepPage, type StepPageProps } from '#/records';
import {
  createSegment,
  deleteSegment,
  getPartners,
  getSegmentList,
  type Partner,
  type SetupSegment,
  updateSegment,
} from '#/services/projectSetup';
import { codeAndName, missing } from '../codeAndName';
import type { SetupParams } from '../params';

type Place = NonNullable<SetupSegment['buildings']>[number];

const buildings = (
  navigation: MaybeNavigator,
  own: SetupParams & { segmentId?: Id },
  value: readonly Place[],
): Field => ({
  dataKey: 'buildings',
  value,
  render: (field, change) => {
    const chosen = field.value as Place[];
    const choose = () =>
      storage.pushNext(navigation, 'ChooseBuildPage', {
        ...own,
        selectBuildings: chosen,
        onChoose: (places: Place[]) => change(places, true),
      });
    return (
      <>
        <DetailLinkRow
          title={t('对应楼栋')}
          placeholder={chosen.length ? '' : t('必填项')}
          showStar
          bottomSeparator="indent"
          onPress={choose}
        />
        {chosen.length > 0 && (
          <ItemBlocksView
            items={chosen}
            getText={({ name }) => name}
            onBlockClick={choose}
            onDelete={(place) =>
              change(
                chosen.filter(({ id }) => id !== place.id),
                true,
              )
            }
          />
        )}
      </>
    );
  },
  convert: (chosen) => ({ buildings: chosen }),
});

const contractor = (
  tenantId: Id,
  { coperationCorpId, contractorCode, contractorName = '' }: Partial<SetupSegment>,
): Field => ({
  dataKey: 'contractor',
  value: coperationCorpId ? { id: coperationCorpId, code: contractorCode, name: contractorName } : undefined,
  render: (field, change) => (
    <ChoiceRow<Partner>
      title={t('总包单位')}
      value={field.value as Partner | undefined}
      load={() => getPartners(tenantId)}
      sheetTitle={t('选择')}
      forceUpdate
      selectCallback={change}
    />
  ),
  convert: (partner) => {
    const { id, code, name } = partner as Partner;
    return { coperationCorpId: id, contractorCode: code, contractorName: name };
  },
});

const noContractor = { coperationCorpId: '', contractorCode: '', contractorName: '' };

/** The form for a section of the site: its name, its buildings and its contractor. */
export default function SegmentCreatePage({ navigation, route }: StepPageProps<SetupParams & { item?: SetupSegment }>) {
  const { projectId, tenantId, item } = route.params;
  const save = (values: object, submitKey: string) => {
    const body = { ...noContractor, ...values };
    return item
      ? perform(() => updateSegment(tenantId, projectId, item.id, body), {
          busy: t('...'),
          done: t('更新标段成功'),
          failed: t('保存失败'),
        })
      : perform(() => createSegment(tenantId, projectId, body, submitKey), {
          busy: t('...'),
          done: t('标段创建成功'),
          failed: t('保存失败'),
        });
  };
  return (
    <StepPage<Partial<SetupSegment>>
      navigation={navigation}
      route={route}
      title={t('标段详情')}
      question={item ? 'editing' : 'creating'}
      isShared={!!item}
      load={async () => (item ? (await getSegmentList(tenantId, projectId)).find(({ id }) => sameId(id, item.id)) : {})}
      fields={(_form, segment) => [
        ...codeAndName({ name: t('标段名称'), simpleName: t('标段简称') }, segment),
        needed(buildings(navigation, { projectId, tenantId, segmentId: item?.id }, segment.buildings ?? []), missing()),
        contractor(tenantId, segment),
      ]}
      send={(values, _item, submitKey) => save(values, submitKey)}
      buttons={({ close }) => {
        const saving = { text: t('保存'), tone: 'main' } as const;
        if (!item) return [saving];
        const remove = async () => {
          const texts = { busy: t('...'), done: t('标段删除成功'), failed: t('删除失败') };
          if (await perform(() => deleteSegment(tenantId, projectId, [item.id]), texts)) close();
        };
        const question = {
          title: t('标段及其信息将被删除'),
          text: `“${item.name}”\n${t('信息删除后将不可恢复，确定删除吗？')}`,
          confirm: t('删除'),
        };
        return [{ text: t('删除'), tone: 'danger', question, onPress: () => void remove() }, saving];
      }}
    />
  );
}
