import type { ModelElement } from './elements';
import { fittingsOf } from './fittings';
import type { House } from './house';
import { servicesOf } from './services';
import { structureOf } from './structure';

export interface Model {
  house: House;
  specialty: '结构' | '建筑' | '机电';
  elements: ModelElement[];
}

const first: House = { buildingId: 11, name: '1号楼', bays: 3, floors: 6 };
const second: House = { buildingId: 12, name: '2号楼', bays: 5, floors: 6 };

const makers = { 结构: structureOf, 建筑: fittingsOf, 机电: servicesOf };

const shown: Record<string, [house: House, specialty: keyof typeof makers]> = {
  F1: [first, '结构'],
  F3: [second, '结构'],
  F5: [first, '建筑'],
  F6: [second, '建筑'],
  F7: [first, '机电'],
  F8: [second, '机电'],
  // An earlier version, in which the house had fewer floors.
  F9: [{ ...first, floors: 4 }, '结构'],
};

const made = new Map<string, Model>();

/** The model of a demo file. Undefined for any other file. */
export function modelOf(fileId: string): Model | undefined {
  const known = made.get(fileId);
  const wanted = shown[fileId];
  if (known || !wanted) return known;
  const [house, specialty] = wanted;
  const model = { house, specialty, elements: makers[specialty](house) };
  made.set(fileId, model);
  return model;
}

/** The house and floor that a drawing shows. 0 is the foundation. */
export const drawnFloors: Record<string, [house: House, floor: number]> = {
  '6011': [first, 1],
  '6021': [first, 1],
  '6022': [first, 2],
  '6024': [first, 0],
};

/** Integrated models of the buildings, with the version that contains their files. */
export const integrations = [
  { integrateId: '6501', versionId: '501', buildingId: '11', name: '1号楼', fileIds: ['F1', 'F5', 'F7'] },
  { integrateId: '6502', versionId: '501', buildingId: '12', name: '2号楼', fileIds: ['F3', 'F6', 'F8'] },
];
