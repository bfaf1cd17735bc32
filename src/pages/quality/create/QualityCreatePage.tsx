/*
 * Sets up the shared page for new bills for the quality feature: which fields it has, what is
 * added to the draft, what is remembered and what follows a submission.
 */
import { CreatePage, type CreatePageProps, type CreateSettings } from '#/bills/create';
import { storage } from '#/core/session';
import { quality } from '../settings/quality';
import { type QualityCreateParams, showBinding, withIntegratedPlace } from './integratedModel';
import { qualityFields } from './qualityFields';

const settings: CreateSettings<QualityCreateParams> = {
  feature: quality,
  makeFields: qualityFields,
  toDraft: withIntegratedPlace,
  // Stored per type of bill, and `qualityFields` offers it as the last building next time. A bill
  // without a building leaves the earlier entry as it is.
  remember: ({ inspectionType, buildingId, buildingName = '' }) => {
    if (buildingId) storage.saveHistoryQualityBuild(inspectionType, { id: buildingId, name: buildingName });
  },
  afterSubmit: (draft, { id }, params, navigation) => showBinding(params, navigation, draft, id),
};

export default function QualityCreatePage(props: CreatePageProps<QualityCreateParams>) {
  return <CreatePage {...props} settings={settings} />;
}
