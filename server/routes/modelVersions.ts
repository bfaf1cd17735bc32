import type { Context } from '../context';
import { containerOf } from '../documents/tree';
import { get } from '../router';

/** Which buildings of a version stand in an integrated model. */
const integrated: Record<string, { integrateId: string; sourceId: string; status: string }[]> = {
  501: [{ integrateId: '6501', sourceId: '11', status: 'success' }],
};

const versionOf = (context: Context) => containerOf(context, context.param('versionId')).id;

const groups = [{ id: '1', code: 'A', name: '施工图' }];

export const routes = [
  get('/kelvo/doc/docVersions/versionGroups', () => groups),
  get('/kelvo/model/modelVersions/:versionId/integrations/status', (context) =>
    integrated[versionOf(context)] ? { lastModelIntegrationStatus: 'success' } : {},
  ),
  get('/construct-model/model/:projectId/models/versions/:versionId/integrations/lastSuccess', (context) => ({
    modelIntegrationDetailInfoList: integrated[versionOf(context)] ?? [],
  })),
];
