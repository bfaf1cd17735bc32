import { type Bill, names, shownBill } from '../bills/record';
import { selectBills } from '../bills/select';
import { type BillService, billsOfProject } from '../bills/service';
import type { Context } from '../context';
import { measurementBills } from '../data/measurement/measurementBills';

const billsOf = (context: Context, service: BillService) =>
  selectBills(billsOfProject(context, service), new URLSearchParams(), context.member.id, service.checkpoint);

/** A bill's marker, with the members that the client needs to find out what the user may do. */
function dotOf(bill: Bill, memberId: string) {
  const shown = shownBill(bill, memberId);
  return {
    inspectionId: bill.id,
    inspectionType: bill.inspectionType,
    qcState: shown.qcState,
    responsibleUserId: bill.responsibleUserId,
    inspectionUserId: bill.creatorId,
    isCc: names([...bill.reviewers, ...bill.reviewAssignmentUsers], memberId),
    isRectificationAssignment: shown.isRectificationAssignment,
  };
}

/** The bills on elements of a model. */
export const elementDots = (service: BillService) => (context: Context) =>
  billsOf(context, service)
    .filter((bill) => bill.kdocFileId === context.param('fileId') && bill.elementId)
    .map((bill) => ({
      ...dotOf(bill, context.member.id),
      elementId: bill.elementId,
      elementName: bill.elementName,
      position: bill.position ?? '{}',
      positionCoordinate: bill.positionCoordinate,
    }));

/** The bills on elements of an integrated model. */
export const integratedDots = (service: BillService) => (context: Context) =>
  billsOf(context, service)
    .filter((bill) => String(bill.integrationModelKdocFileId) === context.param('integrateId'))
    .map((bill) => ({
      ...dotOf(bill, context.member.id),
      integrationModelElementId: bill.integrationModelElementId,
      integrationModelPosition: bill.integrationModelPosition,
      positionCoordinate: bill.integrationModelPositionCoordinate,
    }));

const isOn = (context: Context, { drawingKdocFileId: id, drawingPositionX: x }: Record<string, unknown>) =>
  String(id) === context.param('fileId') && typeof x === 'number';

/** The bills with a position on a drawing. */
export const drawingDots = (service: BillService) => (context: Context) =>
  billsOf(context, service)
    .filter((bill) => isOn(context, bill))
    .map((bill) => ({
      ...dotOf(bill, context.member.id),
      drawingPositionX: bill.drawingPositionX,
      drawingPositionY: bill.drawingPositionY,
    }));

const measured = (context: Context) =>
  context.state
    .of(measurementBills)
    .filter((one) => one.projectId === context.param('projectId') && one.qcState !== 'staged');

export const measuredDots = (context: Context) =>
  measured(context)
    .filter((bill) => isOn(context, bill))
    .map(({ id: inspectionId, inspectionType, qcState, drawingPositionX, drawingPositionY }) => ({
      inspectionId,
      inspectionType,
      qcState,
      drawingPositionX,
      drawingPositionY,
    }));

const onElements = (context: Context) => {
  const partialId = context.query('partialId');
  return measured(context).filter(
    (bill) =>
      bill.elementId &&
      bill.kdocFileId === context.param('fileId') &&
      (!partialId || String(bill.partialId) === partialId),
  );
};

export const measuredElements = (context: Context) => [
  ...new Set(onElements(context).map(({ elementId }) => elementId)),
];

/** The latest result of each item, for each element. */
export function measuredItems(context: Context) {
  const bills = onElements(context).sort((a, b) => a.updateTime - b.updateTime);
  return context
    .query('elementIds')
    .split(',')
    .flatMap((elementId) => {
      const own = bills.filter((bill) => bill.elementId === elementId);
      const results = own.flatMap((bill) => [...bill.items, ...bill.progress.flatMap((step) => step.items ?? [])]);
      const latest = new Map(results.map(({ itemId, itemName, isOk }) => [String(itemId), { itemId, itemName, isOk }]));
      return own.length ? [{ elementId, items: [...latest.values()] }] : [];
    });
}
