import type { Feature } from '.';

const local = { extData: { onlineOnly: false } };
const settings = 'icon_my_offline_manage';

/** What a user needs before he goes where there is no network, and what waits there to be sent. */
export const feature: Feature = {
  modules: [],
  menu: [
    ['1800', '110', 'offlineWork', '离线工作', 'SectionSmallItemsView'],
    ['1801', '1800', 'offlineSettings', '离线设置', 'OffineDataManagerPage', { ...local, icon: settings }],
    [
      '1802',
      '1800',
      'forms.OfflineFormDataBadgeView',
      '待同步单据',
      'OfflineFormDataTaskPage',
      { ...local, icon: 'icon_setting_offline_sync' },
    ],
    [
      '1803',
      '1801',
      'offlineSummary',
      '离线概况',
      'SettingRowItemView',
      { ...local, icon: 'icon_setting_offline_list', config: { path: 'OfflineModalPage' } },
    ],
  ],
};
