import type { Context } from '../context';
import { firms } from '../data/firms';
import { whoAsks } from './service';

const firmsOfProject = (context: Context) => context.ofProject(firms);

/** Inspections are made by the owner or the supervisor, not by the contractor. */
export const inspectionCompanies = (context: Context) =>
  firmsOfProject(context)
    .filter((one) => one.coperationAuthEnum !== 'SGDW')
    .map(({ deptId, coperationName }) => ({ id: deptId, name: coperationName }));

export const ownUnitType = (context: Context) =>
  firmsOfProject(context).find((one) => one.coperationName === whoAsks(context).firm)?.coperationAuthEnum ?? '';
