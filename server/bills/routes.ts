/*
 * Builds the routes of one bill service and connects them to the handlers for reading, writing and
 * follow-up. Paths are derived from the service's key and type names, so the same code serves
 * services that differ only in their settings. Lists and counts draw on the same selection of
 * bills, while opening a single bill goes through readBill, which also records who has seen it.
 */
import type { Context } from '../context';
import { toPage } from '../recordLists';
import { del, get, post, put, type Route } from '../router';
import { assign, editStep, rectify, removeStep, review } from './followUp';
import { isPerson, shownBill } from './record';
import { countStates, selectBills } from './select';
import { type BillService, billsOfProject, needBill, targetsOf } from './service';
import { removeBill, writeBill } from './write';

/** Returns a bill, and notes when the member has first opened it. */
export function readBill(context: Context, service: BillService) {
  const bill = needBill(context, service, context.param('id'));
  const { id: memberId } = context.member;
  context.mustHold(targetsOf(service, bill.inspectionType).check, 'BrowseAll');
  const now = Date.now();
  // The first opening is kept, as ??= writes only while no time is set. The responsible person is
  // a field of the bill and not a list entry, hence the separate line.
  if (String(bill.responsibleUserId) === memberId) bill.responsibleUserFirstBrowseTime ??= now;
  const { reviewers, notificationUsers, assignmentUsers, reviewAssignmentUsers } = bill;
  // The spread copies the lists but not the people in them, so the times are written into the bill
  // itself. A member named in several lists is marked in each.
  for (const person of [...reviewers, ...notificationUsers, ...assignmentUsers, ...reviewAssignmentUsers]) {
    if (isPerson(person, memberId)) person.firstBrowseTime ??= now;
  }
  return bill;
}

/** The routes for the bills of one service. */
export function billRoutes(service: BillService): Route[] {
  const { key, types, checkpoint } = service;
  // The key appears twice in many paths: for quality, the inventory is
  // /quality/:projectId/qualityInventory.
  const root = `/${key}/:projectId`;
  const inventory = `${root}/${key}Inventory`;

  const select = (context: Context) => {
    const { id } = context.member;
    return selectBills(billsOfProject(context, service), context.request.query, id, checkpoint);
  };
  const list = (context: Context) => {
    // Pages first, so that only the bills of the requested page are converted for the member.
    const page = toPage(context, select(context), 10);
    return { ...page, content: page.content.map((bill) => shownBill(bill, context.member.id)) };
  };
  const summary = (context: Context) =>
    countStates(billsOfProject(context, service), context.request.query, context.member.id, checkpoint);
  const typeSummary = (context: Context) => {
    const found = select(context);
    // Both types are reported even when their count is 0, after the same query filters as the
    // list.
    return ['inspection', 'practice'].map((inspectionType) => ({
      inspectionType,
      count: found.filter((bill) => bill.inspectionType === inspectionType).length,
    }));
  };
  const detail = (context: Context) => {
    // Runs before the answer is built, so a first opening already shows its own browse time.
    const bill = readBill(context, service);
    return { inspectionInfo: shownBill(bill, context.member.id), progressInfos: bill.steps };
  };
  // Returns a handler with the type and the draft or commit choice fixed. Whether a bill is new or
  // changed is not decided here: writeBill looks for an id in the path.
  const write = (type: string, submitted: boolean) => (context: Context) =>
    writeBill(context, service, type, submitted);
  const remove = (context: Context) => removeBill(context, service);

  // The paths for editing and removing a step exist under both Rectification and Reviews but share
  // their handlers, because the step is found by its id and its own billType decides the state
  // after removal.
  return [
    get(`${inventory}/all`, list),
    get(`${inventory}/fuzzyMatchResults`, list),
    get(`${inventory}/all/qcState/summary`, summary),
    get(`${inventory}/inspectionAndPractice/summary`, typeSummary),
    get(`${inventory}/:id/detail`, detail),
    ...Object.keys(types).flatMap((type) => [
      get(`${root}/${type}/:id`, (context) => shownBill(readBill(context, service), context.member.id)),
      post(`${root}/${type}`, write(type, false)),
      post(`${root}/${type}/commit`, write(type, true)),
      put(`${root}/${type}/:id`, write(type, false)),
      put(`${root}/${type}/:id/commit`, write(type, true)),
      del(`${root}/${type}/:id`, remove),
    ]),
    post(`${root}/${key}Rectification/commit`, (context) => rectify(context, service)),
    post(`${root}/${key}Reviews/commit`, (context) => review(context, service)),
    ...[`${root}/${key}Rectification/:id`, `${root}/${key}Reviews/:id`].flatMap((step) => [
      put(`${step}/commit`, (context) => editStep(context, service)),
      del(step, (context) => removeStep(context, service)),
    ]),
    post(`${root}/${key}Rectification/assignment`, (context) => assign(context, service, 'rectify')),
    post(`${root}/${key}Reviews/assignment`, (context) => assign(context, service, 'review')),
  ];
}
