import type { Feature } from '..';

const codes = {
  clockIn: 'Tellan_Staff_Sign_In_For_Mobile',
  credentials: 'Tellan_Human_Identity_Integration_For_Mobile',
  contacts: 'Tellan_Emergency_Contact_For_Mobile',
};

const checks = { Tellan_Human_Identity_Integration: ['ModifyAll'] };

export const feature: Feature = {
  modules: [
    { id: '2302', code: codes.clockIn, name: '项目打卡', extData: {}, levels: ['PROJECT'] },
    { id: '2303', code: codes.credentials, name: '人证合一', extData: {}, levels: ['PROJECT'] },
    { id: '2304', code: codes.contacts, name: '应急通讯', extData: {}, levels: ['PROJECT'] },
  ],
  menu: [
    ['2302', '2300', 'clockin', '项目打卡', 'ClockInPage', { icon: 'icon_main_clock_in', moduleCode: codes.clockIn }],
    [
      '2303',
      '2300',
      'credential',
      '人证合一',
      'CredentialAddPage',
      { icon: 'icon_main_credentials', moduleCode: codes.credentials },
    ],
    [
      '2304',
      '2300',
      'contacts',
      '应急通讯',
      'ProjectEmergencyContactView',
      { icon: 'icon_main_emergency', moduleCode: codes.contacts },
    ],
  ],
  enterpriseMenu: [
    ['2320', '510', 'contacts', '通讯', 'SectionSmallItemsView'],
    ['2321', '2320', 'emergency', '应急通讯', 'EnterpriseEmergencyContactView', { icon: 'icon_main_emergency' }],
  ],
  rights: { [codes.credentials]: { manager: checks, inspector: checks } },
  settings: { 103: { [codes.clockIn]: { picture: { enable: true } } } },
};
