import { rectifies, reviews, shownBill } from '../../bills/record';
import { billRoutes } from '../../bills/routes';
import { type BillService, billsOfProject } from '../../bills/service';
import { inspectionCompanies } from '../../bills/units';
import type { Context } from '../../context';
import { hazardItems, hazardRegisters } from '../../data/bills/hazards';
import { safetyBills } from '../../data/bills/safetyBills';
import { buildings, segments } from '../../data/buildings';
import { firms } from '../../data/firms';
import { need } from '../../recordLists';
import { get } from '../../router';
import { buildingIfAsked } from '../../tenantSettings';

const onSite = 'Tellan_Safety_Address_Job';
const offSite = ['Tellan_Safety_Address_Living', 'Tellan_Safety_Address_Office'];

/**
 * The default people of a bill: the first ones of the contractor and of the supervisor, for all buildings and for the
 * workers' quarters.
 */
function usualPeople(context: Context) {
  const firmOf = (unit: string) => context.ofProject(firms).find((one) => one.coperationAuthEnum === unit);
  const [contractor, supervisor] = [firmOf('SGDW'), firmOf('JLDW')];
  const [responsible] = contractor?.coperationRoles ?? [];
  if (!contractor || !responsible) return { value: '[]' };

  const people = {
    responsibleUserId: responsible.userId,
    responsibleUserName: responsible.name,
    responsibleUserTitle: responsible.title,
    reviewers: (supervisor?.coperationRoles ?? []).slice(0, 1).map(({ userId, name }) => ({ userId, name })),
    notificationUsers: [],
    coperationCorpDetailInfo: { deptId: contractor.deptId, coperationName: contractor.coperationName },
  };
  const quarters = context.ofProject(segments).map(({ id }) => ({ segmentId: id, ...people }));
  const value = [
    {
      addressCode: onSite,
      list: context.ofProject(buildings).map(({ id }) => ({ buildingId: id, ...people })),
    },
    ...offSite.map((addressCode) => ({ addressCode, list: quarters })),
  ];
  return { value: JSON.stringify(value) };
}

const registers = (context: Context) => context.ofProject(hazardRegisters);

const items = '/safety/safetyLurkingPerilItems';

export const safetyService: BillService = {
  key: 'safety',
  types: {
    safetyInspection: {
      code: 'inspection',
      check: 'Safety_Check',
      rectify: 'Safety_Rectification',
      review: 'Safety_Review',
    },
    safetyPractice: { code: 'practice', check: 'Safety_Practice' },
  },
  checkpoint: {
    id: 'safetyCheckpointId',
    name: 'safetyCheckpointName',
    of: (bill) => (bill.lurkingPerilItems ?? []) as { id: number; name: string }[],
  },
  prefix: 'AQJC',
  takesLateBills: true,
  required: ({ addressCode }, context) => [
    ['segmentId', '您还未选择标段！'],
    ['addressCode', '您还未选择地点！'],
    // The workers' quarters and the offices are not among the project's buildings.
    ...(addressCode === onSite ? buildingIfAsked(context, 'safety') : []),
    ['lurkingPerilTypeCode', '您还未选择隐患类型！'],
    ['lurkingPerilItems', '您还未选择检查项！'],
    ['description', '您还未填写现场情况描述！'],
  ],
  bills: safetyBills,
};

/** The bills that the user has to rectify or review. */
const todo = (context: Context) => {
  const { id } = context.member;
  return billsOfProject(context, safetyService)
    .filter(
      (bill) =>
        (bill.qcState === 'unrectified' && rectifies(bill, id)) || (bill.qcState === 'unreviewed' && reviews(bill, id)),
    )
    .map((bill) => shownBill(bill, id));
};

export const routes = [
  ...billRoutes(safetyService),
  get(items, () => hazardItems),
  get(`${items}/tree`, () => hazardItems),
  get(`${items}/:id`, (context) => need(hazardItems, context.param('id'))),
  get('/safety/:projectId/safetyInventory/todo', todo),
  get('/safety/:projectId/safetyInventory/inspectionCompanys', inspectionCompanies),
  get('/statistic/:projectId/InspectionAssociations/safetyInspection', usualPeople),
  get('/safety/:projectId/hazards', (context) => registers(context).map(({ data: _data, ...rest }) => rest)),
  get('/safety/:projectId/hazards/:id', (context) => need(registers(context), context.param('id'))),
];
