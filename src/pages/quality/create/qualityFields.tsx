/*
 * Assembles the fields of the form for a quality bill from the type of bill, the tenant's
 * configuration and the parameters of the page. Most fields come from the shared builders, and the
 * checkpoint and the mark on a drawing or model are defined here. The order of the returned array
 * is the order in the form. The checkpoint field depends on the building field above it:
 * `convertProps` receives the building and `render` uses the props that it leaves behind.
 */
import {
  attachmentField,
  deadlineField,
  descriptionFields,
  drawingField,
  type FieldSource,
  mediaFields,
  modelField,
  notChosenText,
  otherSiteField,
  practicePeople,
  problemPeople,
  requirementFields,
  requireValue,
  segmentField,
  siteField,
  usualPeopleAt,
} from '#/bills/create';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import type { Field } from '#/forms/engine';
import { gap } from '#/forms/plainFields';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import { hasWebForms } from '#/services/bills/checkCatalogue';
import { WaterMarkManager } from '#/services/photoWatermark';
import { quality } from '../settings/quality';
import { type CheckpointName, CheckpointRow } from './CheckpointRow';
import { isFromIntegratedModel, type QualityCreateParams } from './integratedModel';

/** Another building can have another catalogue, so it removes the checkpoint. */
const checkpointField = ({ feature, info }: FieldSource, params: QualityCreateParams): Field => {
  const { bill, buildings } = info;
  // The bill is spread last, so its stored checkpoint wins over one passed to the page.
  const { qualityCheckpointId, qualityCheckpointName, qualityCheckpointFullPath } = { ...params, ...bill };
  const title = t(quality.types[bill.inspectionType]?.items ?? '质检项目');
  const { site } = feature.config().form;
  // Gives undefined for no building, for one that is not in the list, and for one without a type.
  const businessTypeOf = (id?: Id) => buildings.find((one) => sameId(one.id, id))?.businessTypeId;
  // The building type to which the current checkpoint belongs. It lives as long as this field and
  // is updated by `convertProps`.
  let shownFor = businessTypeOf(bill.buildingId);
  return {
    dataKey: 'checkpoint',
    opensAutomatically: true,
    props: { title },
    value: qualityCheckpointName
      ? { id: qualityCheckpointId, name: qualityCheckpointName, fullPath: qualityCheckpointFullPath }
      : undefined,
    // Clears the value on a change between two known types. From type 1 to type 2 the checkpoint
    // goes, and between two buildings of type 1 it stays. If the building is removed, the type is
    // unknown, so the checkpoint stays and `shownFor` remains 1. Choosing a building of type 2
    // afterwards still clears it.
    convertProps: (field, { buildingId }) => {
      const businessTypeId = businessTypeOf(buildingId as Id);
      if (shownFor && businessTypeId && !sameId(shownFor, businessTypeId)) field.value = undefined;
      shownFor = businessTypeId ?? shownFor;
      // Stored on the field as well as returned, because `render` reads the building and its type
      // from `field.props`.
      field.props = { title, buildingId, businessTypeId };
      return field.props;
    },
    render: (field, change) => (
      <CheckpointRow
        title={title}
        value={field.value as CheckpointName | undefined}
        inspectionType={bill.inspectionType}
        needsBuilding={Boolean(site.enable && site.show)}
        buildingId={field.props?.buildingId as Id}
        businessTypeId={field.props?.businessTypeId as Id}
        selectCallback={change}
      />
    ),
    // Translates the value of the row into the names that the bill uses. `valid` checks the name
    // under its translated key, so the two have to change together.
    convert: (value) => {
      const { id, name, fullPath } = value as CheckpointName;
      return { qualityCheckpointId: id, qualityCheckpointName: name, qualityCheckpointFullPath: fullPath };
    },
    valid: requireValue('qualityCheckpointName', notChosenText(title)),
  };
};

/** The place of the problem on a drawing or in a model. Bills from an integrated model already have one. */
const markFields = (source: FieldSource, params: QualityCreateParams): Field[] => {
  // This row just shows the name of the viewpoint and contributes no values. `withIntegratedPlace`
  // adds the place to the draft.
  if (isFromIntegratedModel(params)) {
    const render = () => (
      <DetailLinkRow title={t('关联集成模型')} content={params.name} hideArrow bottomSeparator="indent" />
    );
    return [{ dataKey: 'integratedModel', render }];
  }
  const { qualityType, qualityTitle, showIssueNote } = params;
  // Handed to the drawing and model fields, so that these parameters are not lost on the way
  // through them.
  const createExtra = { qualityType, qualityTitle, showIssueNote };
  return [drawingField(source, createExtra), modelField(source, createExtra)];
};

/** The fields for a problem, a good practice or concealed work, in the order of the work on site. */
export const qualityFields = (source: FieldSource, params: QualityCreateParams): Field[] => {
  const { bill } = source.info;
  const { inspectionType: type } = bill;
  // Read on each call rather than once for the module, so a form opened after a change of the
  // configuration follows the new settings.
  const { form } = quality.config();
  const isPractice = type === 'practice';
  // The default applies if the parameter is missing. An explicit false hides the requirement
  // fields even for a problem, and true shows them for the other types.
  const { showIssueNote = type === 'inspection' } = params;
  // The service for new problems of such tenants takes no places on drawings or models, and no attachments. A viewpoint
  // of an integrated model is only linked after the problem is sent.
  const takesLinks = !(hasWebForms() && type === 'inspection' && bill.id === undefined);
  // Only photos of problems have to be taken on site.
  const disableAlbumSheet = type === 'inspection' && form.images.disableAlbumSheet;
  // For a new problem where `takesLinks` is false, both the marks and the attachments drop out,
  // but a viewpoint of an integrated model keeps its row. A good practice has no deadline and its
  // own set of people. A problem gets the deadline without a switch, and the remaining types get
  // it with one.
  return [
    ...mediaFields({
      form: source.form,
      settings: { ...form.images, disableAlbumSheet },
      watermarkSetting: WaterMarkManager.getQualityWatermarkSettingByType(type),
      files: source.info.photos,
      videos: bill.videos,
    }),
    gap,
    segmentField(source),
    siteField(source, { lastBuilding: storage.getHistoryQualityBuild(type) }),
    ...otherSiteField(source),
    checkpointField(source, params),
    ...(takesLinks || isFromIntegratedModel(params) ? markFields(source, params) : []),
    gap,
    ...descriptionFields(source),
    ...(takesLinks ? attachmentField(source) : []),
    ...(isPractice ? [] : [gap, deadlineField(source, { hasSwitch: type !== 'inspection' })]),
    ...(showIssueNote ? requirementFields(source) : []),
    gap,
    ...(isPractice
      ? practicePeople(source)
      : problemPeople(source, (place) => usualPeopleAt(source.info.settingPersons, type, place))),
  ];
};
