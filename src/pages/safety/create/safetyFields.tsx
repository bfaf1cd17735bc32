import type { CreateParams } from '#/bills';
import {
  attachmentField,
  deadlineField,
  descriptionFields,
  drawingField,
  type FieldSource,
  mediaFields,
  modelField,
  offersBuildings,
  practicePeople,
  problemPeople,
  requirementFields,
  requireValue,
  segmentField,
  siteField,
} from '#/bills/create';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import type { Field } from '#/forms/engine';
import { gap } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';
import { WaterMarkManager } from '#/services/photoWatermark';
import { hazardItemTitle, hazardTypeTitle } from '../settings/safety';
import { refuseDifferentDays } from '../settings/standardDeadline';
import { initialLocation } from './lastLocation';
import { lastCommendedAt, responsibleAt } from './usualPeople';

/** The site itself, the workers' quarters or the offices. */
const locationField = ({ info: { bill } }: FieldSource, { buildingName }: CreateParams): Field =>
  viewField('LocationSelectView', {
    dataKey: 'location',
    opensAutomatically: true,
    value: initialLocation(bill, buildingName),
    props: { title: t('地点'), showRequired: true, showStar: true, forceUpdate: true },
    convert: ({ code, name }) => ({ addressCode: code, addressName: name }),
    valid: requireValue('addressCode', t('您还未选择地点！')),
  });

/** The type of hazard, and the checked items. If the user starts with the items, they determine the type. */
const hazardField = ({ info: { bill } }: FieldSource, { lurkingPerilItems: opened }: CreateParams): Field => {
  const { inspectionType, lurkingPerilTypeCode: code, lurkingPerilTypeName: name } = bill;
  const typeTitle = t(hazardTypeTitle(inspectionType));
  const title = t(hazardItemTitle(inspectionType));
  return viewField('SafetyDefectSelectView', {
    dataKey: 'hazard',
    opensAutomatically: true,
    value: {
      typeData: code ? { code, name } : undefined,
      selectedList: bill.lurkingPerilItems ?? opened ?? [],
      // An existing bill offers the same choices as a new one.
      isTypeFound: !!code,
    },
    props: {
      findsType: true,
      // The items can determine the deadline.
      forceUpdate: true,
      mainProps: { title: typeTitle, showRequired: true, showStar: true },
      subProps: {
        title,
        placeholder: t('请选择（必填）'),
        chosenText: t('全部检查项'),
        refuse: inspectionType === 'practice' ? undefined : refuseDifferentDays,
      },
    },
    convert: ({ typeData, selectedList }) => ({
      lurkingPerilTypeCode: typeData?.code,
      lurkingPerilTypeName: typeData?.name,
      lurkingPerilItems: selectedList ?? [],
    }),
    valid: (converted) => {
      const { lurkingPerilTypeCode, lurkingPerilItems = [] } = Object(converted);
      // The error is shown below the items, because choosing them also sets the type.
      const missing = !lurkingPerilItems.length ? title : !lurkingPerilTypeCode && typeTitle;
      return missing ? t('您还未选择{{title}}！', { title: missing }) : undefined;
    },
  });
};

/** The firms for good practice. In a new bill, the building determines the firm. */
const commendedFields = (source: FieldSource): Field[] => {
  const { info } = source;
  const bill = info.bill.id === undefined ? { ...info.bill, constructionCompanyId: undefined } : info.bill;
  return practicePeople({ ...source, info: { ...info, bill } }, lastCommendedAt(info));
};

/** The fields for a hazard or a good practice, in the order of the work on site. */
export const safetyFields = (source: FieldSource, params: CreateParams): Field[] => {
  const { feature, info } = source;
  const { bill } = info;
  const { inspectionType: type } = bill;
  const isPractice = type === 'practice';
  const { qualityType, qualityTitle, showIssueNote = !isPractice } = params;
  const createExtra = { qualityType, qualityTitle, showIssueNote };
  return [
    ...mediaFields({
      form: source.form,
      settings: feature.config().form.images,
      watermarkSetting: WaterMarkManager.getSafetyWatermarkSettingByType(type),
      files: info.photos,
      videos: bill.videos,
    }),
    gap,
    segmentField(source),
    locationField(source, params),
    siteField(source, { lastBuilding: storage.getHistorySafetyBuild(type), isOffered: offersBuildings(bill) }),
    hazardField(source, params),
    drawingField(source, createExtra),
    modelField(source, createExtra),
    gap,
    ...descriptionFields(source, { isFixed: true }),
    ...attachmentField(source),
    ...(isPractice ? [] : [gap, deadlineField(source, { hasSwitch: false })]),
    ...(showIssueNote ? requirementFields(source) : []),
    gap,
    ...(isPractice ? commendedFields(source) : problemPeople(source, responsibleAt(info))),
  ];
};
