import type { Id } from '#/core/ids';
import { PROJECT_SETUP_CHANGED } from '#/services/projectSetup';
import { getProjectInfo, type ProjectDetails } from '#/services/projects';
import { useRecord } from '#/widgets/lists/useRecord';

/** Shows the project as the list knows it until the server has replied. Loads it again after each change. */
export const useProject = (known: ProjectDetails, tenantId: Id) => {
  const { id } = known;
  const load = () => getProjectInfo(id, false, tenantId);
  const { record, ...rest } = useRecord({ load, query: id, reloadOn: [PROJECT_SETUP_CHANGED] });
  return { project: { ...(record ?? known), id }, ...rest };
};
