import { t } from '#/core/i18n';
import { inSourceTexts } from '#/core/settingTexts';

type Settings = Record<string, unknown>;

/** Labels for settings whose keys are hard to understand. */
const configKeyLabels: Record<string, string> = {
  form: '新建单据配置',
  detail: '详情配置',
  rectification: '整改单据配置',
  lastRectificationDate: '整改期限配置',
  images: '现场照片配置',
  lbs: '高德lbs配置',
  rectificationDate: '整改期限配置',
  userTypes: '单位类型配置',
  review: '复查单据配置',
  enable: '是否可用',
  show: '是否显示',
  disabled: '是否禁用',
  require: '是否必填',
  placeholder: '提示',
  title: '标题',
  edit: '是否可以编辑单据',
  isH5: '是否使用H5版本',
  saveLast: '是否保存数据',
  assignmentUsers: '分派人范围',
  reviewers: '复查人范围',
  notificationUsers: '抄送人范围',
  supporters: '协作人员范围',
  isSimpleFormat: '简单日期格式',
  dateConfig: '整改日期组件配置',
  model: '施工模型配置',
  drawing: '施工图纸配置',
  image: '图片组件开关配置',
  video: '视频组件开关配置',
  vistrel: 'vistrel开关配置',
  orgTree: '组织树配置',
  appWatermark: 'app 安全水印配置',
  tip: '提示',
  site: '部位',
  siteExt: '扩展部位',
  picture: '拍照配置',
  face: '人脸识别配置',
  config: '配置',
};

const isGroup = (value: unknown): value is Settings =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const labelOf = (key: string, value?: unknown): string => {
  const { title, description } = isGroup(value) ? value : ({} as Settings);
  const own = [title, description].find((text) => text && typeof text !== 'object');
  return configKeyLabels[key] ? t(configKeyLabels[key]) : String(own ?? key);
};

export interface ConfigField {
  key: string;
  name: string;
  value: string | number | boolean;
}

export interface ConfigGroup {
  /** The keys from the module down to the group. */
  path: string[];
  name: string;
  fields: ConfigField[];
}

const isField = (value: unknown): value is ConfigField['value'] =>
  ['string', 'number', 'boolean'].includes(typeof value);

/** The groups of a module's settings, each before its subgroups, with the fields that can be changed. */
export const groupsOf = (settings: Settings, path: string[]): ConfigGroup[] =>
  Object.entries(settings).flatMap(([key, value]) => {
    if (!isGroup(value)) return [];
    const own = [...path, key];
    const fields = Object.entries(value).flatMap(([name, held]) =>
      isField(held) ? [{ key: name, name: labelOf(name), value: held }] : [],
    );
    return [{ path: own, name: `${labelOf(key, value)}(${key})`, fields }, ...groupsOf(value, own)];
  });

/**
 * Returns the tenant's record with one changed setting. A missing group is copied from the current settings, because a
 * tenant always replaces whole groups. Its texts are stored untranslated.
 */
export const withSetting = (
  record: Settings,
  inForce: Settings,
  [module = '', ...path]: readonly string[],
  { key, value }: Pick<ConfigField, 'key' | 'value'>,
): Settings => {
  const next = structuredClone(record);
  let place = isGroup(next[module]) ? next[module] : {};
  next[module] = place;
  let source: unknown = inForce;
  for (const step of path) {
    source = Object(source)[step];
    if (!isGroup(place[step])) place[step] = structuredClone(inSourceTexts(source));
    place = place[step] as Settings;
  }
  place[key] = value;
  return next;
};
