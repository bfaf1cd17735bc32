import type { BillDraft, CreateParams } from '#/bills';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { findPageByKey } from '#/core/lookup';
import { type Navigator, storage } from '#/core/session';
import { AppMessageDispatcher } from '#/core/state';
import { quality } from '../settings/quality';

interface IntegratedPlace {
  baseUrl?: string;
  elementId?: string;
  integrateId?: string;
  markerInfo?: { position?: unknown; positionCoordinate?: unknown };
}

/** Parameters of the page for a quality bill. A viewpoint of an integrated model also passes its place. */
export interface QualityCreateParams extends CreateParams {
  qualityCheckpointId?: Id;
  qualityCheckpointName?: string;
  qualityCheckpointFullPath?: string;
  modelType?: string;
  containerId?: string;
  versionId?: string;
  relevantIntegrateModel?: IntegratedPlace;
  /** Shown in the row of the viewpoint. */
  name?: string;
}

export const isFromIntegratedModel = ({ modelType }: QualityCreateParams) => modelType === 'integrationModel';

export const withIntegratedPlace = (draft: BillDraft, params: QualityCreateParams): BillDraft => {
  if (!isFromIntegratedModel(params)) return draft;
  const { baseUrl = '', elementId, integrateId, markerInfo } = params.relevantIntegrateModel ?? {};
  const place = {
    baseUrl,
    containerId: params.containerId,
    integrationModelElementId: elementId,
    integrationModelElementName: '视点',
    integrationModelKdocFileId: integrateId,
    integrationModelName: params.buildingName,
    integrationModelPosition: JSON.stringify(markerInfo?.position),
    integrationModelPositionCoordinate: JSON.stringify(markerInfo?.positionCoordinate),
    integrationModelVersion: params.versionId,
    sourceModuleName: '集成模型',
  };
  return { ...draft, ...place };
};

const bindingPage = 'IntegrateModelBindResultPage';

/**
 * Opens the page that links the viewpoint to its new bill, if the client has one. Otherwise the form closes as usual.
 */
export const showBinding = (
  params: QualityCreateParams,
  navigation: Navigator,
  draft: BillDraft,
  formId?: Id,
): (() => void) | undefined =>
  isFromIntegratedModel(params) && findPageByKey(bindingPage)
    ? () => {
        AppMessageDispatcher.dispatch(t('提交成功'), quality.key);
        storage.replaceNext(navigation, bindingPage, { ...draft, formId });
      }
    : undefined;
