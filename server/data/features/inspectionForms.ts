import type { Feature } from '.';

const code = 'Tellan_Integration_InspectionForm_Manage_For_Mobile';

export const inspectionFormTarget = 'InspectionForm_Check';

const checks = (...rights: string[]) => ({ [inspectionFormTarget]: ['BrowseAll', ...rights] });

export const feature: Feature = {
  modules: [{ id: '1502', code, name: '停止点见证点', extData: {}, levels: ['PROJECT'] }],
  menu: [
    [
      '1502',
      '120',
      'inspectionForm',
      '停止点见证点',
      'InspectionFormModulePage',
      { icon: 'icon_inspection_form_default', moduleCode: code },
    ],
  ],
  rights: {
    [code]: {
      manager: checks('ModifyAll', 'DeleteAll'),
      inspector: checks('ModifyAll', 'DeleteSelf'),
      responsible: checks(),
      reviewer: checks('ModifyAll'),
    },
  },
};
