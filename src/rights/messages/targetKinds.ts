import { TYPE_INSPECTION } from '#/core/constants';
import type { Id } from '#/core/ids';
import { namedPage, type PageName } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import type { LinkRecord } from './message';
import { openWithRights } from './openPage';

interface KindTarget {
  linkJson: LinkRecord;
  targetId?: Id;
}

type OpenKind = (navigation: MaybeNavigator, target: KindTarget) => Promise<boolean>;

const bill =
  (page: PageName, moduleCode: string): OpenKind =>
  async (navigation, { linkJson: { module }, targetId }) => {
    if (!TYPE_INSPECTION.some((type) => type === module) || !Number(targetId)) return false;
    const item = { value: { id: targetId, inspectionType: module } };
    await openWithRights(navigation, { moduleCode }, page, { item });
    return true;
  };

const plan =
  (page: PageName): OpenKind =>
  async (navigation, { linkJson }) => {
    storage.pushNext(navigation, linkJson.module ? namedPage(linkJson.module) : page);
    return true;
  };

const openQualityDetail = bill('QualityDetailPage', 'Tellan_Integration_Quality_Manage_For_Mobile');
const openSafetyDetail = bill('SafetyDetailPage', 'Tellan_Integration_Safety_Manage_For_Mobile');
const openMeasurementDetail = bill('MeasurementDetailPage', 'Tellan_Integration_Measurement_Manage_For_Mobile');
const openBuildingPlanDetail = plan('BuildNodePage');
const openPlanTasksDetail = plan('InternalNodePage');

/** Openers by the type of a notification's target. They take precedence over its link. */
export const openersByKind: Record<string, OpenKind> = {
  measurement: openMeasurementDetail,
  buildingPlan: openBuildingPlanDetail,
  planTasks: openPlanTasksDetail,
};

/** Openers for messages without a link for the phone client. */
export const openersWithoutLink: Record<string, OpenKind> = {
  ...openersByKind,
  quality: openQualityDetail,
  safety: openSafetyDetail,
};
