/*
 * Builds the routes for quality bills by giving billRoutes a table of bill types, and adds a few
 * lookups that change nothing. These return fixed lists or are worked out from the firms of the
 * project in the path.
 */
import { billRoutes } from '../bills/routes';
import { whoAsks } from '../bills/service';
import type { Context } from '../context';
import { checkpoints, concealedWork } from '../data/checkpoints';
import { firms } from '../data/firms';
import { qualityBills } from '../data/qualityBills';
import { need } from '../records';
import { get } from '../router';

const accept = { check: 'Quality_Accept', rectify: 'Quality_Accept_Rectification', review: 'Quality_Accept_Review' };

/**
 * Reads the project from the path, so a route that uses this needs a :projectId in its address.
 */
const firmsOfProject = (context: Context) =>
  context.state.of(firms).filter((one) => one.projectId === context.param('projectId'));

/** Whoever inspects works for the builder or the supervisor. */
const inspectionCompanies = (context: Context) =>
  firmsOfProject(context)
    .filter((one) => one.coperationAuthEnum !== 'SGDW')
    .map(({ deptId, coperationName }) => ({ id: deptId, name: coperationName }));

/**
 * The asker's firm is matched by its exact name, not by an id. If no firm of the project has that
 * name, the answer is an empty text.
 */
const ownUnitType = (context: Context) =>
  firmsOfProject(context).find((one) => one.coperationName === whoAsks(context).firm)?.coperationAuthEnum ?? '';

/**
 * Practice and the new acceptance have a check only, without rectify or review. The associations
 * route returns its value as JSON text, not as an object.
 */
export const routes = [
  ...billRoutes({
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
    checkpoint: { id: 'qualityCheckpointId', name: 'qualityCheckpointName' },
    bills: qualityBills,
  }),
  get('/quality/:projectId/checkpoints/templates/whole', () => checkpoints),
  get('/quality/:projectId/quality/checkpoints/project/:id', (context) => need(checkpoints, context.param('id'))),
  get('/quality/concealedItems/tree', () => concealedWork),
  get('/quality/:projectId/inspectionCompanies', inspectionCompanies),
  get('/quality/:projectId/qualityInventory/currentDeptType', ownUnitType),
  // No tenant has settled who usually stands on a bill.
  get('/statistic/:projectId/InspectionAssociations/:moduleCode', () => ({ value: '{}' })),
];
