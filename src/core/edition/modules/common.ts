/*
 * Provides the settings that are shared across modules and assembles them into one configuration.
 * The members are functions, so each call evaluates isStandardV5() again and a customer's edition
 * can replace them one by one. The builder calls them through the merged edition it receives,
 * which is how a replacement reaches the result.
 */
import { settingText } from '#/core/settingTexts';
import { isStandardV5 } from '../../env';
import type { general } from '../standard/general';

export interface DateConfig {
  /** 1: the day of submission is day one. 0: it is day zero. */
  dayOffset: number;
  /**
   * Explains the counting rule to the user. Nothing derives it from dayOffset, so the two have to
   * be changed together.
   */
  tip: string;
  isShow: boolean;
}

/**
 * For a bill submitted on the 10th, day 3 is the 12th here, but the 13th under
 * submissionIsDayZero.
 */
const submissionIsDayOne: DateConfig = {
  dayOffset: 1,
  tip: settingText('1.整改天数以单据提交当天为“第一天”计数\n2.系统以具体日期24:00进行超期判断'),
  isShow: true,
};
const submissionIsDayZero: DateConfig = {
  dayOffset: 0,
  tip: settingText('1.定义单据提交当天为第0天\n2.系统从单据提交时间开始计时进行超期判断'),
  isShow: true,
};

export const commonMembers = {
  segmentsConfig: () => ({ show: true, title: settingText('标段') }),
  customDateConfig: (): DateConfig => (isStandardV5() ? submissionIsDayZero : submissionIsDayOne),
  modelConfig: () => ({ enable: true, name: '模型' }),
  drawingConfig: () => ({ enable: true, name: '图纸' }),
  /** The tenant's theme. It is off unless the tenant enables it. */
  themeConfig: (): { enable: boolean; theme: string; themeConfig?: object } => ({ enable: false, theme: '' }),
  /** Folders of native libraries that identify a 32-bit installation. */
  armRuleConfig: () => ({ arm32: ['/lib/arm'] }),
  v1Config: () => ({ enable: false }),
  visionConfig: () => ({ landscape: true, title: settingText('相机相关配置') }),
  cameraConfig: () => ({ useVisionCamera: isStandardV5(), description: '是否使用新版本相机' }),
};

interface Legend {
  name?: string;
  color?: string;
  /** Overrides the colour. */
  style?: object;
}

/**
 * The default entry sets neither of the optional lists, so code that reads them has to accept
 * undefined.
 */
interface ModelService {
  enable: boolean;
  name: string;
  /** Additional file extensions that the viewer for converted files can open. */
  supports?: string[];
  /** File extensions that can only be downloaded. */
  downloads?: string[];
}

/**
 * Dates start from the day-one rule and are then overwritten by customDateConfig(): under
 * isStandardV5() the 0 replaces the 1. The segments under detail are fixed, so replacing
 * segmentsConfig changes only those of the form. The project module's switch comes from the
 * general settings, which is why cfg needs both types.
 */
export const commonConfigData = (cfg: typeof commonMembers & typeof general) => ({
  title: settingText('公共配置'),
  form: { requireImage: true, requireVideo: true, requireFile: true, segments: cfg.segmentsConfig() },
  detail: { segments: { show: true, title: settingText('标段') } },
  lbs: { amap: { key: '', name: '高德' } },
  dateConfig: { ...submissionIsDayOne, ...cfg.customDateConfig() },
  appWatermark: { enable: true, disablePlatforms: [] as string[] },
  orgTree: {
    search: { enable: true, placeholder: settingText('按照名称过滤') },
    enableSort: false,
    sortKey: 'projectStatusExtCode',
    legends: { enable: false, items: [] as Legend[] },
  },
  model: cfg.modelConfig(),
  drawing: cfg.drawingConfig(),
  image: { require: true, name: '图片' },
  video: { require: true, name: '视频' },
  vistrel: { enable: true, name: 'vistrel 能力' } as ModelService,
  theme: cfg.themeConfig(),
  armRuleConfig: cfg.armRuleConfig(),
  logo: { enabled: false, description: '公司LOGO', name: 'icon_main_top_bg_pmqo.png' },
  projectModule: { enable: cfg.hasProjectModule(), description: '项目的新建与维护' },
  v1Config: { description: 'v1版本配置', ...cfg.v1Config() },
  visionConfig: cfg.visionConfig(),
  cameraConfig: cfg.cameraConfig(),
});
