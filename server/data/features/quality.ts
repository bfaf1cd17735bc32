/*
 * Sets up quality checks: three menu entries that share one module, the data this module needs
 * offline, and the rights of four roles. The rights are put together from three groups: the kinds
 * of bill, rectification and review. No target occurs in two groups, so the order in which they
 * are spread doesn't matter.
 */
import type { Feature } from '.';

const code = 'Tellan_Integration_Quality_Manage_For_Mobile';

/** Applies the same rights to problems, good practice and concealed work. */
const onAllKinds = (held: string[]) =>
  Object.fromEntries(['Check', 'Practice', 'Accept', 'Accept_New'].map((kind) => [`Quality_${kind}`, held]));

/**
 * Held by the manager, the inspector and the responsible role, but not by the reviewer.
 */
const rectifies = { Quality_Rectification: ['ModifyGrant'], Quality_Accept_Rectification: ['ModifyGrant'] };
/**
 * Held by the manager and the reviewer only. A role's targets add up from the groups: four kinds,
 * two here and two above make eight for the manager, and six for each of the others.
 */
const reviews = { Quality_Risk: ['ModifySelf'], Quality_Accept_Review: ['ModifySelf'] };

/**
 * Only the icon differs between the entries. They share the module code, so they also share its
 * rights and offline data.
 */
const app = (icon: string) => ({ icon, moduleCode: code, extData: { onlineOnly: false } });

/**
 * In the mapping for check items, the expression captures the number after /quality/, and
 * replaceKeys ties index 1 to {projectId}. The backslash is doubled because the expression is
 * written as a plain string.
 */
export const feature: Feature = {
  menu: [
    [
      '1201',
      '120',
      'quality.practice.offline',
      '优秀做法',
      'QualityModulePracticePage',
      app('icon_pellov_gai_nian_she_ji'),
    ],
    [
      '1202',
      '120',
      'quality.acceptance.offline',
      '隐蔽验收',
      'QualityModuleAcceptancePage',
      app('icon_participant_jl'),
    ],
    // The list and the form are web modules.
    [
      '1203',
      '120',
      'quality.acceptance.web',
      '隐蔽验收单',
      'NewQualityModuleAcceptancePage',
      app('icon_main_acceptance_form'),
    ],
  ],
  modules: [
    {
      id: '1',
      code,
      name: '质量检查',
      levels: ['PROJECT'],
      extData: {
        offlineVersion: 0,
        // Data that the client downloads for offline work.
        offlineDatas: [
          { name: '权限', dataUrl: `/uaa/auths/moduleAuthTargets/${code}?deptId={projectId}` },
          { name: '设置', dataUrl: '/statistic/{projectId}/InspectionAssociations/qualityInspection' },
          {
            name: '检查项',
            dataUrl: '/quality/{projectId}/checkpoints/templates/whole?ifOther=true&checkPointId=',
            mappings: [
              {
                urlRegs: ['/quality/(\\d+)/checkpoints/templates/whole'],
                retArray: true,
                replaceKeys: [{ index: 1, dataKey: '{projectId}' }],
              },
            ],
          },
          { name: '检查单位', dataUrl: '/quality/{projectId}/inspectionCompanies' },
          { name: '隐蔽验收项', dataUrl: '/quality/concealedItems/tree' },
        ],
      },
    },
  ],
  rights: {
    [code]: {
      manager: {
        ...onAllKinds(['BrowseAll', 'ModifyAll', 'ModifySelf', 'DeleteAll', 'DeleteSelf']),
        ...rectifies,
        ...reviews,
      },
      // The right to rectify includes correcting a bill on which nobody has worked yet.
      inspector: { ...onAllKinds(['BrowseAll', 'ModifySelf', 'DeleteSelf']), ...rectifies },
      responsible: { ...onAllKinds(['BrowseAll']), ...rectifies },
      reviewer: { ...onAllKinds(['BrowseAll']), ...reviews },
    },
  },
};
