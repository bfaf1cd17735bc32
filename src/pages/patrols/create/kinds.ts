/*
 * Composes the form of each patrol kind from shared field builders. A kind is a function from the
 * source to a flat array, whose order is the order of the fields. Builders that return several
 * fields are spread into it, and gap separates the groups. The bill in the source supplies the
 * starting values, so the same lists serve new patrols and drafts.
 */
import { PSK_STD_DATA } from '#/core/constants';
import { t } from '#/core/i18n';
import { defaultLevels } from '#/forms/deadline/levels';
import { gap, plainText } from '#/forms/plainFields';
import { deadlineField, descriptionFields, photoFields, requirementFields } from './findingFields';
import { checkItemField, hazardField } from './hazardFields';
import { inspectionUnitField, otherPeople, responsibleField } from './peopleFields';
import { areaField, checkpointField, hazardSiteField, segmentField, siteField, spotField } from './placeFields';
import type { MakeFields, PatrolSource } from './source';

const { QUALITY, SAFETY } = PSK_STD_DATA;
/**
 * Shared by the three kinds whose deadline has a level.
 */
const dicKey = 'ProjectInspectionFlowLevelDict';

/**
 * Only the fallback for the level dictionary, so it does not narrow the levels that the dictionary
 * itself offers.
 */
const twoLevels = defaultLevels.filter(({ key }) => key !== 'LARGER');

/**
 * Not used by the environment form, which puts the unit before the responsible person and gives
 * that field its own title and user types.
 */
const people = (source: PatrolSource) => [
  responsibleField(source),
  inspectionUnitField(source),
  ...otherPeople(source),
];

/**
 * For kinds without standard topics, which therefore offer no phrases to choose from.
 */
const plainDescription = ({ bill }: PatrolSource) =>
  plainText('description', { title: t('问题描述'), value: bill.description, required: true });

/**
 * Unlike the description, this may be left empty.
 */
const plainRequirement = ({ bill }: PatrolSource) =>
  plainText('rectificationDescription', { title: t('整改要求'), value: bill.rectificationDescription });

/** The fields of each kind of patrol, in the order of the work on site. */
export const qualityFields: MakeFields = (source) => [
  ...photoFields(source),
  gap,
  segmentField(source),
  siteField(source),
  checkpointField(source),
  gap,
  ...descriptionFields(source, QUALITY),
  gap,
  deadlineField(source, { title: t('整改信息'), topics: QUALITY, dicKey }),
  ...requirementFields(source, QUALITY),
  gap,
  ...people(source),
];

/**
 * Differs from quality in its places and in having a hazard field, which is called without a
 * catalogue here and so passes no dictionary or service of its own.
 */
export const safetyFields: MakeFields = (source) => [
  ...photoFields(source),
  gap,
  segmentField(source),
  areaField(source),
  hazardSiteField(source),
  hazardField(source),
  gap,
  ...descriptionFields(source, SAFETY),
  gap,
  deadlineField(source, { title: t('整改信息'), topics: SAFETY, dicKey }),
  ...requirementFields(source, SAFETY),
  gap,
  ...people(source),
];

/**
 * Photos are optional only here, and a single checked item replaces the hazard with its items.
 */
export const otherFields: MakeFields = (source) => [
  ...photoFields(source, false),
  gap,
  segmentField(source),
  checkItemField(source),
  gap,
  plainDescription(source),
  gap,
  deadlineField(source, { title: t('整改期限'), dicKey, levels: twoLevels }),
  plainRequirement(source),
  gap,
  ...people(source),
];

/**
 * The hazard types and items come from sources of their own. The deadline stands last and has no
 * level, so its convert sends the date without flawLevel or flawLevelName.
 */
export const environmentFields: MakeFields = (source) => [
  ...photoFields(source),
  gap,
  segmentField(source),
  areaField(source),
  spotField(source),
  hazardField(source, {
    dicKey: 'EnvironmentLurkingPerilTypeDict',
    service: '/safety/environmentLurkingPerilItems',
  }),
  gap,
  plainDescription(source),
  gap,
  plainRequirement(source),
  gap,
  inspectionUnitField(source),
  responsibleField(source, { title: t('整改责任人'), userTypes: ['NBDW', 'JLDW', 'SGDW'] }),
  ...otherPeople(source),
  deadlineField(source, { title: t('整改信息'), hasLevel: false }),
];
