/*
 * Shows one building with its place in the project, its figures and the dates of its main
 * milestones. The building, its section and its stage come with the route; the figures, current
 * node, dates and type name are requested together. The figures are essential, so their failure
 * fails the whole load, while each of the other three may fail alone. A ref holds the last result
 * so that a reload can fill such gaps from it.
 */
import { useRef } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, InfoHeading } from '#/records';
import {
  getBuildCurrentNode,
  getBuildingBusinessTypeDict,
  getBuildStandards,
  getMilestones,
  type Stage,
} from '#/services/dashboards/buildingPlans';
import type { StageBuilding, StageSegment } from '#/services/projects/api';
import { requireData } from '#/transport/request';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { useRecord } from '#/widgets/lists/useRecord';
import { AllRows } from '../AllRows';
import { dayOf } from '../nodes/NodeFace';
import { BUILDING_NODES } from '../toDo';

/**
 * The keys are the names under which the dates arrive, the values are the titles, and the order
 * here is the order of the rows. A date that is missing from the reply still gets its row.
 */
const milestones = {
  zhuangjikaigong: '桩基开工一级节点',
  zongbaokaigong: '总包开工一级节点',
  shoucikaipan: '首次开盘一级节点',
  jungongbeian: '竣工备案一级节点',
  xiaoshouhetongruhuo: '销售合同入伙时间',
};

/**
 * An area of 0 is a value and gives "0 ㎡", and 85.5 gives "85.5 ㎡". A missing area stays undefined
 * instead of becoming a text with a bare unit.
 */
const squareMetres = (area?: number): string | undefined => (typeof area === 'number' ? `${area} ㎡` : area);

/** The name of the building's type. Buildings without a code have none, so nothing is loaded. */
const businessTypeOf = async ({ extData }: StageBuilding): Promise<string | undefined> => {
  const code = extData?.ext_buildingBusinessCode;
  // A code that the dictionary doesn't contain also gives undefined.
  return code && requireData(await getBuildingBusinessTypeDict()).find((type) => type.code === code)?.name;
};

/**
 * Only standard is certain to be there after a load. The other parts are undefined if they failed
 * before any value was known, so the page has to read them with care.
 */
interface BuildingInfo {
  standard: NonNullable<Awaited<ReturnType<typeof getBuildStandards>>>;
  current?: Awaited<ReturnType<typeof getBuildCurrentNode>>;
  days?: Awaited<ReturnType<typeof getMilestones>>;
  businessType?: string;
}

interface Props {
  navigation: Navigator;
  route: {
    params: {
      building: StageBuilding;
      segmentData: Pick<StageSegment, 'contractorName' | 'contractorCode'>;
      projectData: Stage;
    };
  };
}

/** The details of a building, with a link to its plan. */
export default function BuildInfoPage({ navigation, route }: Props) {
  const { building, segmentData, projectData } = route.params;
  // The projectId here is the id of the stage, not of the project that the stage belongs to. The
  // same pair is the query of this page and the parameters of the plan page.
  const place = { projectId: projectData.id, buildingId: building.id };
  // A ref rather than state, because a load must read the previous result at the moment a part
  // fails, and writing it needs no render of its own.
  const shown = useRef<BuildingInfo>(undefined);
  /** If a part can't be loaded, its last known value is kept and the other parts are still shown. */
  const part = <Name extends keyof BuildingInfo>(name: Name, asked: Promise<BuildingInfo[Name]>) =>
    asked.catch((error: unknown) => {
      logError('a part of a building', error);
      // The user is told only while nothing has been shown yet. During a reload the old value
      // stays on the page, so the log entry is enough.
      if (!shown.current) showFailure(reasonOf(error, t('加载失败')));
      return shown.current?.[name];
    });
  const { record, error, retry, reload, isLoading } = useRecord({
    load: async ({ projectId, buildingId }) => {
      // The wrapped parts turn their errors into values, so they can't reject Promise.all. The
      // standards are not wrapped: their error ends the load and reaches the frame. If they arrive
      // as undefined, an empty object keeps the rows below readable.
      const [standard = {}, current, days, businessType] = await Promise.all([
        getBuildStandards(projectId, buildingId),
        part('current', getBuildCurrentNode(projectId, buildingId)),
        part('days', getMilestones({ projectId, buildingId })),
        part('businessType', businessTypeOf(building)),
      ]);
      // Set only after all four parts have settled, so that a failing part still finds the values
      // of the load before. A load that fails as a whole leaves the ref as it was.
      shown.current = { standard, current, days, businessType };
      return shown.current;
    },
    query: place,
    reloadOn: [BUILDING_NODES],
  });
  return (
    <DetailFrame
      title={building.name ?? ''}
      onBack={() => storage.goBack(navigation)}
      error={error}
      onRetry={retry}
      onRefresh={reload}
      isLoading={isLoading}
      actions={[
        {
          text: t('查看节点信息'),
          tone: 'main',
          onPress: () => storage.pushNext(navigation, 'BuildAllNodesPage', place),
        },
      ]}
    >
      {record && (
        <>
          <AllRows
            rows={[
              { leftTitle: t('项目:'), content: projectData.projectName, strong: true },
              { leftTitle: t('分期'), content: projectData.name },
              { leftTitle: t('标段'), content: building.segmentName },
              { leftTitle: t('当前节点'), content: record.current?.name },
              { leftTitle: t('楼号'), content: building.name },
              { leftTitle: t('总包施工单位'), content: segmentData.contractorName },
              { leftTitle: t('性质'), content: record.businessType },
            ]}
          />
          <InfoHeading text={t('楼栋信息')} />
          <AllRows
            rows={[
              { leftTitle: t('装配率'), content: record.standard.assembleRatio },
              { leftTitle: t('地上层'), content: record.standard.overgroundNumber },
              { leftTitle: t('地下层'), content: record.standard.undergroundNumber },
              { leftTitle: t('单元数'), content: record.standard.unit },
              { leftTitle: t('户数'), content: record.standard.houseNumber },
              { leftTitle: t('户型'), content: record.standard.houseType },
              { leftTitle: t('标准层面积'), content: squareMetres(record.standard.standardFloorArea) },
              { leftTitle: t('地上面积'), content: squareMetres(record.standard.overgroundArea) },
              { leftTitle: t('地下面积'), content: squareMetres(record.standard.undergroundArea) },
              { leftTitle: t('总面积'), content: squareMetres(record.standard.totalArea) },
              { leftTitle: t('可售面积'), content: squareMetres(record.standard.saleableArea) },
              { leftTitle: t('基础类型'), content: record.standard.basicTypeName },
            ]}
          />
          {record.days && (
            <>
              <InfoHeading text={t('一级节点')} />
              <AllRows
                rows={Object.entries(milestones).map(([name, title]) => ({
                  leftTitle: t(title),
                  content: dayOf(record.days?.[name]),
                }))}
              />
            </>
          )}
        </>
      )}
    </DetailFrame>
  );
}
