/*
 * Adds the inspection forms to the project menu, with a module that lists its offline downloads
 * and the rights of four roles on a single target.
 */
import type { Feature } from '.';

/**
 * Also forms part of the offline rights address below, so the client downloads the rights of this
 * same module.
 */
const code = 'Tellan_Integration_InspectionForm_Manage_For_Mobile';

export const inspectionFormTarget = 'InspectionForm_Check';

/**
 * Every role can browse, and the arguments add to that: checks() gives only BrowseAll, and
 * checks('ModifyAll') gives BrowseAll and ModifyAll.
 */
const checks = (...rights: string[]) => ({ [inspectionFormTarget]: ['BrowseAll', ...rights] });

/** Data that the client downloads for offline work. */
const extData = {
  offlineDatas: [
    { name: '权限', dataUrl: `/uaa/auths/moduleAuthTargets/${code}?deptId={projectId}` },
    { name: '检查类型', dataUrl: '/statistic/inspection/types' },
  ],
};

export const feature: Feature = {
  modules: [{ id: '1502', code, name: '停止点见证点', extData, levels: ['PROJECT'] }],
  menu: [
    [
      '1502',
      '120',
      'inspectionForm.offline',
      '停止点见证点',
      'InspectionFormModulePage',
      { icon: 'icon_inspection_form_default', moduleCode: code, extData: { onlineOnly: false } },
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
