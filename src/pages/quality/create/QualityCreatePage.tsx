import { storage } from '#/core/session';
import { CreatePage, type CreatePageProps, type CreateSettings } from '#/pages/common/bills/create';
import { quality } from '../settings/quality';
import { type QualityCreateParams, showBinding, withIntegratedPlace } from './integratedModel';
import { qualityFields } from './qualityFields';

const settings: CreateSettings<QualityCreateParams> = {
  feature: quality,
  makeFields: qualityFields,
  toDraft: withIntegratedPlace,
  afterSubmit: (draft, { id }, params, navigation) => {
    const { inspectionType, buildingId, buildingName = '' } = draft;
    if (buildingId) storage.saveHistoryQualityBuild(inspectionType, { id: buildingId, name: buildingName });
    return showBinding(params, navigation, draft, id);
  },
};

export default function QualityCreatePage(props: CreatePageProps<QualityCreateParams>) {
  return <CreatePage {...props} settings={settings} />;
}
