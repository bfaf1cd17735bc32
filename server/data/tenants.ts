interface Tenant {
  id: string;
  name: string;
  /** Root of the organisation tree. */
  rootOrgId: string;
  rootOrgType: 'GROUP' | 'COMPANY';
  /** Uses the new home page with its own menu, instead of the project portal. */
  newHome: boolean;
  /** The tenant's mobile settings, as an administrator has saved them. */
  mobileSettings: object;
}

/** This server cannot show files in the oldest Office formats, so they are only downloaded. */
const vistrel = { enable: true, downloads: ['doc', 'ppt'] };

export const tenants: Tenant[] = [
  {
    id: '101',
    name: '示例建设集团',
    rootOrgId: '1',
    rootOrgType: 'COMPANY',
    newHome: false,
    mobileSettings: { commonConfig: { vistrel } },
  },
  {
    id: '102',
    name: '新城建设',
    rootOrgId: '10',
    rootOrgType: 'GROUP',
    newHome: true,
    mobileSettings: { commonConfig: { vistrel } },
  },
  {
    id: '103',
    name: '示例置业',
    rootOrgId: '20',
    rootOrgType: 'COMPANY',
    newHome: false,
    mobileSettings: {
      commonConfig: { vistrel, theme: { enable: true, theme: 'darkBlue' }, projectModule: { enable: true } },
    },
  },
  {
    id: '104',
    name: '示例地产',
    rootOrgId: '12',
    rootOrgType: 'COMPANY',
    newHome: false,
    mobileSettings: { commonConfig: { vistrel } },
  },
];

export const tenantOf = (id: string): Tenant => {
  const tenant = tenants.find((one) => one.id === id);
  if (!tenant) throw new Error(`No tenant ${id}`);
  return tenant;
};
