import type { Context } from '../../context';
import { integrations } from '../../data/models';
import { containerOf } from '../../documents/tree';
import { get } from '../../router';

/** The buildings of a version that are part of an integrated model. */
const integrated = (context: Context) => {
  const { id } = containerOf(context, context.param('versionId'));
  return integrations
    .filter(({ versionId }) => versionId === id)
    .map(({ integrateId, buildingId: sourceId }) => ({ integrateId, sourceId, status: 'success' }));
};

const groups = [{ id: '1', code: 'A', name: '施工图' }];

export const routes = [
  get('/kelvo/doc/docVersions/versionGroups', () => groups),
  get('/kelvo/model/modelVersions/:versionId/integrations/status', (context) =>
    integrated(context).length ? { lastModelIntegrationStatus: 'success' } : {},
  ),
  get('/construct-model/model/:projectId/models/versions/:versionId/integrations/lastSuccess', (context) => ({
    modelIntegrationDetailInfoList: integrated(context),
  })),
];
