/*
 * Sets up the shared create page for safety bills. `safetyFields` makes the fields, and the values
 * kept by `remember` are the ones it later offers as defaults for new bills.
 */
import type { CreateParams } from '#/bills';
import { CreatePage, type CreatePageProps, type CreateSettings } from '#/bills/create';
import { storage } from '#/core/session';
import { safety } from '../settings/safety';
import { withCurrentStandards } from '../settings/standardDeadline';
import { rememberLocation } from './lastLocation';
import { safetyFields } from './safetyFields';
import { rememberCommended } from './usualPeople';

const settings: CreateSettings<CreateParams> = {
  feature: withCurrentStandards(safety),
  leaveQuestion: 'patrol',
  makeFields: safetyFields,
  // An empty address code leaves the last location as it was. The firm is kept only for good
  // practice.
  remember: (bill) => {
    const { inspectionType, addressCode, buildingId, buildingName = '' } = bill;
    rememberLocation(addressCode);
    if (inspectionType === 'practice') rememberCommended(bill);
    if (buildingId) storage.saveHistorySafetyBuild(inspectionType, { id: buildingId, name: buildingName });
  },
};

export default function SafetyCreatePage(props: CreatePageProps<CreateParams>) {
  return <CreatePage {...props} settings={settings} />;
}
