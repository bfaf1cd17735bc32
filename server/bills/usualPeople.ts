import type { Context } from '../context';
import { segments } from '../data/buildings';
import { firms } from '../data/firms';

/** The default people for the bills of each section: the first ones of the contractor and of the supervisor. */
export function usualPeople(context: Context) {
  const firmOf = (unit: string) => context.ofProject(firms).find((one) => one.coperationAuthEnum === unit);
  const [contractor, supervisor] = [firmOf('SGDW'), firmOf('JLDW')];
  const [responsible] = contractor?.coperationRoles ?? [];
  if (!contractor || !responsible) return [];
  return context.ofProject(segments).map(({ id }) => ({
    segmentId: id,
    responsibleUserId: responsible.userId,
    responsibleUserName: responsible.name,
    responsibleUserTitle: responsible.title,
    constructionCompanyId: contractor.deptId,
    constructionCompanyName: contractor.coperationName,
    reviewers: (supervisor?.coperationRoles ?? []).slice(0, 1).map(({ userId, name }) => ({ userId, userName: name })),
    notificationUsers: [],
  }));
}
