import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { BuildingIntegration, IntegrationStatus } from '#/services/models';

/** A building of a version, with the state of its integrated model. */
export interface BuildingModel extends BuildingIntegration {
  /** The name of the building. */
  name: string;
  latestStatus: string;
}

interface IntegrationInfo {
  /** A message for the user. */
  msg?: string;
  /** The model to open. */
  integrationInfo?: { integrateId: Id; containerId: Id; sourceId: Id };
}

const statusOf = ({ lastModelIntegrationStatus = '' }: IntegrationStatus) => lastModelIntegrationStatus.toLowerCase();

/** The project's buildings that are part of the version's integrated models. */
export const toBuildingModels = (
  integrations: readonly BuildingIntegration[],
  status: IntegrationStatus,
  buildings: readonly { id: Id; name?: string }[],
): BuildingModel[] => {
  const names = new Map(buildings.map(({ id, name = '' }) => [String(id), name]));
  return [...integrations].reverse().flatMap((one) => {
    const name = names.get(String(one.sourceId));
    return name === undefined ? [] : { ...one, name, latestStatus: statusOf(status) };
  });
};

const textWithoutModel = (status: string): string => {
  if (status === 'processing') return t('模型正在集成中，\n请稍后查看');
  if (status === 'failed') return t('最新发起的模型集成失败，\n请确认模型文件格式有效，再重新发起');
  return t('暂未发起集成模型');
};

/** Returns the integrated model of a building if it can be opened, and a message about its state. */
export function getIntegrationInfo(
  models: readonly BuildingModel[],
  containerId: Id,
  index: number,
  status: IntegrationStatus,
): IntegrationInfo {
  const model = models[index];
  if (!model) return { msg: textWithoutModel(statusOf(status)) };
  const { integrateId, sourceId, latestStatus } = model;
  const integrationInfo = { integrateId, containerId, sourceId };
  if (latestStatus === 'success') return { integrationInfo };
  if (latestStatus === 'failed') return { msg: t('当前单体最新发起的集成模型失败！\n请重新发起模型集成') };
  if (latestStatus !== 'processing') return {};
  if (model.status !== 'success') return { msg: t('当前单体最新发起的模型正在集成中，\n请稍后查看') };
  return { msg: t('当前单体最新发起的模型正在集成中，\n先为您打开上一次成功的集成模型'), integrationInfo };
}
