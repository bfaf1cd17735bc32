import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { CreateParams } from '#/pages/common/bills';
import { CreatePage, type CreatePageProps, type CreateSettings } from '#/pages/common/bills/create';
import { createConnections } from '#/services/safety';
import { safety } from '../settings/safety';
import { safetyFields } from './safetyFields';

interface Params extends CreateParams {
  /** The patrol of a fixed point from which the bill is raised. */
  fixPointData?: { inspectionId: Id; projectId: Id };
  fixCallback?: (result: unknown, isTied: boolean) => void;
}

/** Tells the patrol of its bill, which stands whether they are tied or not. */
const tieToPatrol = async (safetyId: Id, { fixPointData, fixCallback }: Params) => {
  if (!fixPointData?.inspectionId) return;
  try {
    fixCallback?.(await createConnections({ ...fixPointData, safetyId }), true);
  } catch (error) {
    logError('patrol of a bill', error);
    fixCallback?.(error, false);
  }
};

const settings: CreateSettings<Params> = {
  feature: safety,
  leaveQuestion: 'patrol',
  makeFields: safetyFields,
  afterSubmit: ({ inspectionType, buildingId, buildingName = '' }, { id }, params) => {
    if (buildingId) storage.saveHistorySafetyBuild(inspectionType, { id: buildingId, name: buildingName });
    if (id && !(params.sourceExtData && params.sourceModuleCode)) void tieToPatrol(id, params);
    return undefined;
  },
};

export default function SafetyCreatePage(props: CreatePageProps<Params>) {
  return <CreatePage {...props} settings={settings} />;
}
