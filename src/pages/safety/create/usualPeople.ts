import type { CreateInfo } from '#/bills';
import { hasBuildings, type UsualAt, type UsualPeople, usualPeopleAt } from '#/bills/create';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import type { Values } from '#/forms/engine';
import type { BillBody, BillPersonEntry } from '#/services/bills';

/** A person of a firm, as the tenant has assigned them to a building or a section. */
interface Entry extends UsualPeople {
  reviewers?: (BillPersonEntry & { name?: string })[];
  coperationCorpDetailInfo?: { deptId?: UsualPeople['constructionCompanyId']; coperationName?: string };
}

const withFirm = ({ coperationCorpDetailInfo: firm, ...entry }: Entry): UsualPeople => ({
  ...entry,
  ...(firm && { constructionCompanyId: firm.deptId, constructionCompanyName: firm.coperationName }),
  reviewers: entry.reviewers?.map(({ name, ...person }) => ({ ...person, userName: name ?? person.userName })),
});

/**
 * Returns the people who are usually named on the bills of a place: by building on the site itself, otherwise by
 * section.
 */
export const peopleOfPlaces = (settings: unknown): ((values: Values) => UsualPeople | undefined) => {
  const groups = (Array.isArray(settings) ? settings : []) as { addressCode?: string; list?: Entry[] }[];
  const places = groups.map(({ addressCode, list = [] }) => ({ addressCode, people: list.map(withFirm) }));
  return (values) => {
    const { segmentId, buildingId } = values as Pick<UsualPeople, 'segmentId' | 'buildingId'>;
    const people = places.find(({ addressCode }) => addressCode === values.addressCode)?.people;
    return usualPeopleAt(people, '', { segmentId, buildingId: hasBuildings(values) ? buildingId : undefined });
  };
};

type Firms = Pick<CreateInfo, 'constructionCompanies' | 'segments'>;

const firmIn = ({ constructionCompanies }: Firms, wanted?: Id): UsualPeople | undefined => {
  const firm = constructionCompanies.find(({ id }) => sameId(id, wanted));
  return firm && { constructionCompanyId: firm.id, constructionCompanyName: firm.name };
};

const firmOfSection = ({ segments }: Firms, segmentId?: Id) => segments.find(({ id }) => sameId(id, segmentId))?.deptId;

/** The people named on a hazard. If nobody is assigned to its place, the firm that builds the section. */
export const responsibleAt = (info: Firms & Pick<CreateInfo, 'settingPersons'>): UsualAt => {
  const usualAt = peopleOfPlaces(info.settingPersons);
  return (values) => usualAt(values) ?? firmIn(info, firmOfSection(info, values.segmentId as Id | undefined));
};

/**
 * The firm to commend: the last one in the same building, otherwise the one that builds the section, otherwise the
 * first.
 */
export const lastCommendedAt = (info: Firms): UsualAt => {
  const known = new Map<string, UsualPeople | undefined>();
  const firmAt = (buildingId: Id, segmentId?: Id): UsualPeople | undefined =>
    firmIn(info, storage.getHistorySafetyConstruction('practice', buildingId)?.id) ??
    firmIn(info, firmOfSection(info, segmentId)) ??
    firmIn(info, info.constructionCompanies[0]?.id);
  return (values) => {
    const { buildingId = '', segmentId } = values as Pick<UsualPeople, 'buildingId' | 'segmentId'>;
    const place = `${buildingId} ${segmentId}`;
    if (!known.has(place)) known.set(place, firmAt(buildingId, segmentId));
    return known.get(place);
  };
};

export const rememberCommended = ({
  buildingId = '',
  constructionCompanyId: id,
  constructionCompanyName: name = '',
}: Pick<BillBody, 'buildingId' | 'constructionCompanyId' | 'constructionCompanyName'>): void => {
  if (id) storage.saveHistorySafetyConstruction('practice', buildingId, { id, name });
};
