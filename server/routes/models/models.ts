import type { Context } from '../../context';
import { acceptances } from '../../data/bills/acceptances';
import { facilityAcceptances } from '../../data/materials/facilityAcceptances';
import { drawnFloors, integrations, type Model, modelOf } from '../../data/models';
import { containerOf, viewableFile } from '../../documents/tree';
import {
  drawingDots,
  elementDots,
  integratedDots,
  measuredDots,
  measuredElements,
  measuredItems,
} from '../../models/dots';
import { elementOf, placeOf } from '../../models/properties';
import { floorsOf, sheetsOf, treeOf } from '../../models/trees';
import { databagOf, integrationOf, openView, readView, viewOfFile, viewOfIntegration } from '../../models/views';
import { Refusal } from '../../refusal';
import { get, type Handler } from '../../router';
import { qualityService } from '../bills/quality';
import { safetyService } from '../bills/safety';

const fileIn = (context: Context, fileId: string) => viewableFile(context, context.param('containerId'), fileId);

const viewToken: Handler = (context) => {
  const { name, fileId, demo } = fileIn(context, context.query('fileId'));
  return openView(context, viewOfFile(name, fileId, demo));
};

/** For data about a model. Drawings return an empty list, and files that were never processed an error. */
const ofModel =
  <T>(answer: (model: Model, context: Context) => T): Handler =>
  (context) => {
    const { demo = '' } = fileIn(context, context.param('fileId'));
    const model = modelOf(demo);
    if (model) return answer(model, context);
    if (drawnFloors[demo]) return [];
    throw new Refusal(404, '模型数据不存在');
  };

type Integration = ReturnType<typeof integrationOf>;

const ofIntegration =
  (answer: (integration: Integration, context: Context) => unknown): Handler =>
  (context) =>
    answer(integrationOf(containerOf(context, context.param('versionId')).id, context.param('integrateId')), context);

const mainModel = ({ models }: Integration) => models[0] as Model;

const specialtyOf = (fileId: string) => modelOf(fileId)?.specialty;

const floorMappings: Handler = (context) => {
  const buildingId = context.query('buildingId');
  const [fileId = ''] = integrations.find((one) => String(one.buildingId) === buildingId)?.fileIds ?? [];
  const found = modelOf(fileId)?.house;
  if (!found) return [];
  return [
    {
      buildingId: found.buildingId,
      buildingName: found.name,
      floorMappings: floorsOf(found).map(({ id, name, elevation }, index) => ({
        modelFloorId: id,
        modelFloor: name,
        projectFloorId: found.buildingId * 10 + index + 1,
        projectFloorName: name,
        structElev: elevation.toFixed(3),
      })),
    },
  ];
};

/** Accepted equipment and deliveries on the elements of a model. Deliveries have a state. */
const acceptedElements: Handler = (context) => {
  const onModel = <One extends { kdocFileId?: string }>(records: One[]) =>
    records.filter(({ kdocFileId }) => kdocFileId === context.param('fileId'));
  return [
    ...onModel(context.ofProject(acceptances)).map((one) => ({ ...one, facilityId: one.id })),
    ...onModel(context.ofProject(facilityAcceptances)).map(({ id, elementId, qcState }) => ({
      id,
      elementId,
      qcState,
    })),
  ];
};

const file = '/kelvo/doc/model/containers/:containerId/files/:fileId';
const integration = '/kelvo/model/modelVersions/:versionId/integrations/:integrateId';

export const routes = [
  get('/kelvo/doc/viewing/containers/:containerId/files/viewToken', viewToken),
  get(
    '/viewing/:token/:name',
    (context) => readView(context, context.param('token'), context.param('name')),
    'everybody',
  ),

  get(
    `${file}/tree`,
    ofModel((model, context) => ({
      items: treeOf([model], context.request.query.getAll('desiredHierarchyList')),
    })),
  ),
  get(
    `${file}/floors`,
    ofModel(({ house }) => floorsOf(house)),
  ),
  get(
    `${file}/drawings`,
    ofModel(({ house }) => sheetsOf(house)),
  ),
  get(
    `${file}/rooms/:id/properties`,
    ofModel((model, context) => placeOf(model, 'rooms', context.param('id'))),
  ),
  get(
    `${file}/areas/:id/properties`,
    ofModel((model, context) => placeOf(model, 'areas', context.param('id'))),
  ),
  get(
    '/kelvo/model/data/containers/:containerId/files/:fileId/elements/property',
    ofModel((model, context) => ({ data: elementOf([model], context.query('elementId')) })),
  ),

  get(
    `${integration}/viewToken`,
    ofIntegration((one, context) => openView(context, viewOfIntegration(one))),
  ),
  get(
    `${integration}/tree`,
    ofIntegration(({ models }, context) => ({
      items: treeOf(models, context.request.query.getAll('desiredHierarchy')),
    })),
  ),
  get(
    `${integration}/floors`,
    ofIntegration((one) => floorsOf(mainModel(one).house)),
  ),
  get(
    `${integration}/files`,
    ofIntegration(({ name, fileIds }) =>
      fileIds.map((fileId) => ({
        fileId,
        fileName: `${name}${specialtyOf(fileId)}.rvt`,
        specialty: specialtyOf(fileId),
        databagId: databagOf(fileId),
        linkedBy: [],
      })),
    ),
  ),
  get(
    `${integration}/drawings`,
    ofIntegration((one) => [
      { fileId: one.fileIds[0], fileName: `${one.name}.rvt`, drawingSheets: sheetsOf(mainModel(one).house) },
    ]),
  ),
  get(
    `${integration}/rooms/:id/properties`,
    ofIntegration((one, context) => placeOf(mainModel(one), 'rooms', context.param('id'))),
  ),
  get(
    `${integration}/areas/:id/properties`,
    ofIntegration((one, context) => placeOf(mainModel(one), 'areas', context.param('id'))),
  ),
  get(
    `${integration}/elements/properties`,
    ofIntegration(({ models, fileIds }, context) => {
      const index = fileIds.indexOf(context.query('fileId'));
      return elementOf(index < 0 ? models : models.slice(index, index + 1), context.query('elementId'));
    }),
  ),
  get(
    `${integration}/buildingMapping`,
    ofIntegration(({ buildingId }) => ({ buildingId })),
  ),
  get('/construct-model/model/:projectId/models/versions/:versionId/integrations/floorMappings', floorMappings),
  // The model service uses the same file ids as the document store.
  get('/kelvo/model/modelVersions/:versionId/bimFileId', (context) => ({ data: context.query('kdocFileId') })),

  get('/quality/:projectId/qualityInventory/all/model/:fileId/elements', elementDots(qualityService)),
  get('/quality/:projectId/qualityInventory/all/integrations/:integrateId/elements', integratedDots(qualityService)),
  get('/safety/:projectId/safetyInventory/all/model/:fileId/elements', elementDots(safetyService)),
  get('/quality/:projectId/facilityAcceptance/model/:fileId/elements', acceptedElements),
  get('/quality/:projectId/qualityInventory/all/drawings/:fileId/drawingPositions', drawingDots(qualityService)),
  get('/safety/:projectId/safetyInventory/all/drawings/:fileId/drawingPositions', drawingDots(safetyService)),
  get('/measurement/:projectId/measurementInventory/all/drawings/:fileId/drawingPositions', measuredDots),
  get('/measurement/:projectId/measurementInventory/all/model/:fileId/elements', measuredElements),
  get('/measurement/:projectId/measurementInventory/all/model/:fileId/elements/Inspections', measuredItems),
];
