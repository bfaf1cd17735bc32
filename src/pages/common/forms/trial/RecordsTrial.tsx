import { DataListContainerView } from '../records/DataListContainerView';

/** A page of records as the server's menu puts it together. */
export const RecordsTrial = () => (
  <DataListContainerView
    dataKey="FormTrialPage"
    pageConfig={{ floatBarView: 'FormEntryView' }}
    viewConfig={{
      moduleCode: 'Tellan_Project_Patrol_Inspection_For_Mobile',
      baseUrl: '/statistic/{deptId}/projectInspections',
    }}
  />
);
