import { billRoutes } from '../../bills/routes';
import type { BillService } from '../../bills/service';
import { inspectionCompanies, ownUnitType } from '../../bills/units';
import { usualPeople } from '../../bills/usualPeople';
import { checkpoints, concealedWork } from '../../data/bills/checkpoints';
import { qualityBills } from '../../data/bills/qualityBills';
import { need } from '../../recordLists';
import { get } from '../../router';
import { buildingIfAsked } from '../../tenantSettings';

const accept = { check: 'Quality_Accept', rectify: 'Quality_Accept_Rectification', review: 'Quality_Accept_Review' };

export const qualityService: BillService = {
  key: 'quality',
  types: {
    qualityInspection: {
      code: 'inspection',
      check: 'Quality_Check',
      rectify: 'Quality_Rectification',
      review: 'Quality_Risk',
    },
    qualityPractice: { code: 'practice', check: 'Quality_Practice' },
    qualityAcceptance: { code: 'acceptance', ...accept },
    qualityAcceptanceNew: { code: 'acceptance_new', check: 'Quality_Accept_New' },
  },
  checkpoint: {
    id: 'qualityCheckpointId',
    name: 'qualityCheckpointName',
    of: (bill) => [{ id: bill.qualityCheckpointId, name: bill.qualityCheckpointName }],
  },
  prefix: 'ZLJC',
  required: (_bill, context) => [
    ['segmentId', '您还未选择标段！'],
    ...buildingIfAsked(context, 'quality'),
    ['description', '您还未填写现场情况描述！'],
  ],
  bills: qualityBills,
};

export const routes = [
  ...billRoutes(qualityService),
  get('/quality/:projectId/checkpoints/templates/whole', () => checkpoints),
  get('/quality/:projectId/quality/checkpoints/project/:id', (context) => need(checkpoints, context.param('id'))),
  get('/quality/concealedItems/tree', () => concealedWork),
  get('/quality/:projectId/inspectionCompanies', inspectionCompanies),
  get('/quality/:projectId/qualityInventory/currentDeptType', ownUnitType),
  get('/statistic/:projectId/InspectionAssociations/qualityInspection', (context) => ({
    value: JSON.stringify(usualPeople(context)),
  })),
  // For other types of bills, there are no default people.
  get('/statistic/:projectId/InspectionAssociations/:moduleCode', () => ({ value: '{}' })),
];
