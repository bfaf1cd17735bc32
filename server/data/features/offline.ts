/*
 * Builds the offline section of the project menu, from the settings page with its download and
 * record rows to the list of forms waiting to be sent. It has no modules: a settings row names its
 * page in config.path instead of a moduleCode. The helpers below build the option objects of most
 * rows, and each starts from the same offline flag.
 */
import type { Feature } from '.';

/**
 * Spread into every row except section 1800, so these entries are not limited to online use. The
 * spread is shallow, so all of them share the inner extData object.
 */
const local = { extData: { onlineOnly: false } };

/** Drawings and models for offline work: all of them for downloading, or those that are already downloaded. */
const files = (icon: string, more: object) => ({
  ...local,
  icon: `icon_offline_${icon}`,
  config: { path: 'StageSelectPage', ...more },
});
/**
 * Merged into config by files, so the one page StageSelectPage learns which kind of file to show.
 * With the flags below, files('models', { ...models, ...all }) gives icon_offline_models and a
 * config with the path, type MODEL, its dataType and isDownloadPage true.
 */
const models = { type: 'MODEL', dataType: '模型文件' };
const drawings = { type: 'DRAWING', dataType: '图纸文件' };
/** A page of the offline settings. */
const bills = (icon: string, path: string) => ({ ...local, icon: `icon_offline_${icon}`, config: { path } });

/**
 * Two kinds of file and two flags give the four rows 1820 to 1823. A row takes exactly one of the
 * flags, since they tell the download page from the page of stored files.
 */
const all = { isDownloadPage: true };
/**
 * Used by rows 1821 and 1823, whose icons end in _kept like those of the other stored lists.
 */
const there = { downloadedPage: true };

/** What a user needs before working without a network, and what waits there to be sent. */
export const feature: Feature = {
  modules: [],
  menu: [
    ['1800', '110', 'offlineWork', '离线数据', 'SectionSmallItemsView'],
    ['1801', '1800', 'offlineSettings', '离线设置', 'OffineDataManagerPage', { ...local, icon: 'icon_main_offline' }],
    [
      '1802',
      '1800',
      'forms.OfflineFormDataBadgeView',
      '待同步单据',
      'OfflineFormDataTaskPage',
      { ...local, icon: 'icon_main_sync' },
    ],
    ['1803', '1801', 'offlineSummary', '离线概况', 'SettingRowItemView', bills('summary', 'OfflineModalPage')],
    // The same page as below, for users who look for it here.
    [
      '1804',
      '1801',
      'offlineHubHere',
      '离线管理',
      'SettingRowItemView',
      { ...local, icon: 'icon_my_offline_manage', config: { path: 'OfflineManagePage' } },
    ],
    [
      '1805',
      '190',
      'offlineHub',
      '离线管理',
      'SettingRowItemView',
      { ...local, config: { path: 'OfflineManagePage' } },
    ],
    ['1810', '1801', 'offlineQuality', '缓存质检问题', 'SettingRowItemView', bills('quality', 'QualityConditionPage')],
    [
      '1811',
      '1801',
      'storedQuality',
      '已缓存质检问题',
      'SettingRowItemView',
      bills('quality_kept', 'QualityRecordPage'),
    ],
    ['1812', '1801', 'offlineSafety', '缓存安检清单', 'SettingRowItemView', bills('safety', 'SecurityConditionPage')],
    [
      '1813',
      '1801',
      'storedSafety',
      '已缓存安检清单',
      'SettingRowItemView',
      bills('safety_kept', 'SecurityRecordPage'),
    ],
    [
      '1814',
      '1801',
      'offlineForms',
      '缓存停止点见证点',
      'SettingRowItemView',
      bills('forms', 'InspectionFormsConditionPage'),
    ],
    [
      '1815',
      '1801',
      'storedForms',
      '已缓存停止点见证点',
      'SettingRowItemView',
      bills('forms_kept', 'InspectionFormsConditionRecordPage'),
    ],
    ['1820', '1801', 'offlineModels', '缓存模型', 'SettingRowItemView', files('models', { ...models, ...all })],
    ['1821', '1801', 'storedModels', '已缓存模型', 'SettingRowItemView', files('models_kept', { ...models, ...there })],
    ['1822', '1801', 'offlineDrawings', '缓存图纸', 'SettingRowItemView', files('drawings', { ...drawings, ...all })],
    [
      '1823',
      '1801',
      'storedDrawings',
      '已缓存图纸',
      'SettingRowItemView',
      files('drawings_kept', { ...drawings, ...there }),
    ],
    [
      '1824',
      '1801',
      'offlineDrawingData',
      '图纸数据',
      'SettingRowItemView',
      bills('basic', 'OfflineDrawingDataTaskPage'),
    ],
  ],
};
