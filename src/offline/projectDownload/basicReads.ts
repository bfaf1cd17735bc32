/*
 * Turns the user's rights into a list of requests whose replies are kept for writing bills without
 * a network. Each right adds its own group of sources, and settings of the tenant decide on a few
 * entries inside the groups. The list is only a description: `cacheProject` hands it to the queue
 * of basic data, which does the downloading. Names given to the sources matter, because
 * `cacheProject` returns them, translated, for whatever has failed.
 */
import type { Id } from '#/core/ids';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { checkCataloguePath, checkTypes, hasWebForms } from '#/services/bills/checkCatalogue';
import { inspectionFormPaths } from '#/services/inspectionForms';
import { hazardItemsPath } from '#/services/safety/api';
import { read, type Source } from '../projectQueues/lists/basicData';
import { allFirms } from '../storedReplies';

/**
 * The records that the user may see. The caller provides this, because the rights are a layer above the offline store.
 */
export interface Browsing {
  /**
   * Either this or `safety` adds the firms of the project, and they are added once if both are
   * set.
   */
  quality: boolean;
  safety: boolean;
  measurement: boolean;
  inspectionForms: boolean;
  /**
   * Adds only the request for rights here. `cacheProject` reads the same flag again to download
   * the list of points in a step of its own.
   */
  fixedPoints: boolean;
  patrols: boolean;
}

/**
 * These lists are requested with POST and an empty body, so the entity type has to be part of
 * `path`, in its query.
 */
const masterData = (taskName: string, path: string): Source => ({
  taskName,
  url: `/basis/masterData/basicData/${path}`,
  method: 'POST',
  body: {},
});

/** The data that are needed to write bills, if the modules of a tenant do not name them. */
export const readsForBills = (projectId: Id, browsing: Browsing): Source[] => {
  const { quality, safety, measurement, inspectionForms, fixedPoints, patrols } = browsing;
  const dictionary = '/measurement/measurementDict';
  const ofProject = `/measurement/${projectId}/measurementDict`;
  // A right that is absent spreads an empty array, so a user without any of them gets an empty
  // list. Web forms add a catalogue to the quality checks, but replace both lists of the safety
  // checks.
  return [
    ...(quality || safety ? [read('协作单位', allFirms(projectId))] : []),
    ...(quality
      ? [
          read('质量检查-检查单位', `/quality/${projectId}/inspectionCompanies`),
          read('质量检查-单位类型', `/quality/${projectId}/qualityInventory/currentDeptType`),
          read('质量检查-检查项', `/quality/${projectId}/checkpoints/templates/whole?ifOther=true&checkPointId=`),
          ...(hasWebForms() ? [read('质量检查-检查项', checkCataloguePath(checkTypes.quality))] : []),
          read('质量检查-隐蔽验收项', '/quality/concealedItems/tree'),
          ...(TenantCustomConfig.qualityCustomConfig().form.siteExt.enable
            ? [read('质量检查-部位', '/quality/qualityInspectionOtherBuilding')]
            : []),
        ]
      : []),
    ...(safety
      ? [
          read('安全检查-检查单位', `/safety/${projectId}/safetyInventory/inspectionCompanys`),
          ...(hasWebForms()
            ? [read('安全检查-检查项', checkCataloguePath(checkTypes.safety))]
            : [
                read('安全检查-检查项', hazardItemsPath()),
                masterData('安全检查-隐患类型', 'flatJson/list?entityType=SafetyLurkingPerilTypeDict'),
              ]),
        ]
      : []),
    ...(measurement
      ? [
          read('实测实量-参与方', `${ofProject}/deptTypes`),
          read('实测实量-本单位', `${ofProject}/currentDeptType`),
          read('实测实量-分部分项', `${dictionary}/partials`),
          read('实测实量-实测细项', `${dictionary}/items`),
          masterData('实测实量-检查类型', 'query?entityType=MeasurementCheckTypeDict'),
        ]
      : []),
    ...(patrols
      ? [
          masterData('公司巡检-检查项', 'flatJson/list?entityType=ProjectInspectionTypeDict'),
          masterData('公司巡检-隐患程度', 'flatJson/list?entityType=ProjectInspectionFlowLevelDict'),
        ]
      : []),
    ...(inspectionForms ? [read('停止点见证点-检查类型', inspectionFormPaths.types)] : []),
    ...(fixedPoints
      ? [read('定点巡视-权限', `/uaa/auths/moduleAuthTargets/Tellan_Patrol_Record_For_Mobile?deptId=${projectId}`)]
      : []),
  ];
};
