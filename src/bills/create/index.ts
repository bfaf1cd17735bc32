/** The page on which a bill is created, and the common fields of such bills. */

export { CreatePage, type CreatePageProps, type CreateSettings } from './CreatePage';
export { attachmentField } from './fields/attachmentField';
export { deadlineField, deadlineSettings } from './fields/deadlineField';
export { mediaFields } from './fields/mediaFields';
export { practicePeople, problemPeople, responsibleOf } from './fields/peopleFields';
export { descriptionFields, phraseFields, requirementFields } from './fields/phraseFields';
export { drawingField, modelField, otherSiteField, segmentField, siteField } from './fields/placeFields';
export { hasBuildings, offersBuildings, SITE } from './fields/siteArea';
export { type FieldSource, notChosenText, requireValue } from './fields/source';
export { filledByPlace, type UsualAt, type UsualPeople, usualPeopleAt } from './fields/usualPeople';
export { useCheckpointDefaults } from './useCheckpointDefaults';
