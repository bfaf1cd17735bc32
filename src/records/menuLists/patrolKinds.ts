import { TYPE_PROJECT_INSPECTION } from '#/core/constants';

const { TYPE_PROJECT_INSPECTION_QUALITY, TYPE_PROJECT_INSPECTION_SAFETY } = TYPE_PROJECT_INSPECTION;
const { TYPE_PROJECT_INSPECTION_ENVIRONMENT, TYPE_PROJECT_INSPECTION_OTHER } = TYPE_PROJECT_INSPECTION;

type Word = 'Quality' | 'Safety' | 'Environment' | 'Other';

const kind = (type: { code: string; name: string; title: string; icon: string }, word: Word) => ({
  ...type,
  addView: `PatrolInspection${word}AddView`,
  detailPage: `PatrolInspection${word}DetailPage` as const,
});

/** The types of company patrols, each with the view that creates a record and the page that shows it. */
export const patrolKinds = [
  kind(TYPE_PROJECT_INSPECTION_QUALITY, 'Quality'),
  kind(TYPE_PROJECT_INSPECTION_SAFETY, 'Safety'),
  kind(TYPE_PROJECT_INSPECTION_ENVIRONMENT, 'Environment'),
  { ...kind(TYPE_PROJECT_INSPECTION_OTHER, 'Other'), icon: 'icon_data_type_others' },
];

export const patrolKind = (inspectionType?: string) => patrolKinds.find(({ code }) => code === inspectionType);
