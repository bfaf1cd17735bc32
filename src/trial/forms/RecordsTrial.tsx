import { useEffect, useState } from 'react';
import { storage } from '#/core/session';
import { DataListContainerView } from '#/records/menuLists/DataListContainerView';
import { AuthorityUtil } from '#/rights/AuthorityUtil';

const moduleCode = 'Tellan_Project_Patrol_Inspection_For_Mobile';

/** A page of records, as the server's menu configures it. */
export function RecordsTrial() {
  const [hasRights, setHasRights] = useState(false);
  useEffect(() => {
    // The demo server's menu does not contain the module, so load its rights here. The list does not do it.
    const rights = AuthorityUtil.getModuleAuthTargets(storage.loadProject(), moduleCode, undefined, true);
    rights.then(() => setHasRights(true));
  }, []);
  if (!hasRights) return null;
  return (
    <DataListContainerView
      dataKey="FormTrialPage"
      pageConfig={{ floatBarView: 'FormEntryView' }}
      viewConfig={{ moduleCode, baseUrl: '/statistic/{deptId}/projectInspections' }}
    />
  );
}
