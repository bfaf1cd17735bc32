import type { CreateParams } from '#/bills';
import { CreatePage, type CreatePageProps, type CreateSettings } from '#/bills/create';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { publish } from '#/platform/events';
import { createConnections } from '#/services/safety';
import { safety } from '../settings/safety';
import { withCurrentStandards } from '../settings/standardDeadline';
import { rememberLocation } from './lastLocation';
import { safetyFields } from './safetyFields';
import { rememberCommended } from './usualPeople';

interface Params extends CreateParams {
  /** The patrol of a fixed point from which the bill is raised. */
  fixPointData?: { inspectionId: Id; projectId: Id };
  fixCallback?: (result: unknown, isTied: boolean) => void;
  /** Under which name the patrol's page hears of the bill. */
  onSuccessSubKey?: string;
}

/** Tells the patrol of its bill, which stands whether they are tied or not. */
const tieToPatrol = async (safetyId: Id, { fixPointData, fixCallback, onSuccessSubKey }: Params) => {
  if (!fixPointData?.inspectionId) return;
  const params = { ...fixPointData, safetyId };
  try {
    const response = await createConnections(params);
    fixCallback?.(response, true);
    if (onSuccessSubKey) publish(onSuccessSubKey, JSON.stringify({ params, response, onSuccessSubKey }));
  } catch (error) {
    logError('patrol of a bill', error);
    fixCallback?.(error, false);
  }
};

const settings: CreateSettings<Params> = {
  feature: withCurrentStandards(safety),
  leaveQuestion: 'patrol',
  makeFields: safetyFields,
  remember: (bill) => {
    const { inspectionType, addressCode, buildingId, buildingName = '' } = bill;
    rememberLocation(addressCode);
    if (inspectionType === 'practice') rememberCommended(bill);
    if (buildingId) storage.saveHistorySafetyBuild(inspectionType, { id: buildingId, name: buildingName });
  },
  afterSubmit: (_bill, { id }, params) => {
    if (id && !(params.sourceExtData && params.sourceModuleCode)) void tieToPatrol(id, params);
    return undefined;
  },
};

export default function SafetyCreatePage(props: CreatePageProps<Params>) {
  return <CreatePage {...props} settings={settings} />;
}
