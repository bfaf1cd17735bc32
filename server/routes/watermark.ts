/*
 * Returns two constant lists of watermark settings, the same for each request.
 */
import { get } from '../router';

/**
 * The outer objects only group the entries; each child carries its own switch.
 */
const groups = [
  {
    children: [
      { code: 'quality_inspection', opened: true },
      { code: 'quality_acceptance', opened: false },
    ],
  },
  {
    children: [
      { code: 'safety_inspection', opened: true },
      { code: 'app_photo_album', opened: true },
    ],
  },
];

/**
 * The parts of the watermark text with their shown names, all switched on.
 */
const contents = [
  { code: 'project_name', name: '项目名称', opened: true },
  { code: 'shoot_time', name: '拍摄时间', opened: true },
  { code: 'shoot_user', name: '拍摄人', opened: true },
  { code: 'weather', name: '天气', opened: true },
  { code: 'shoot_address', name: '地点', opened: true },
];

/** The modules that add a watermark to photos, and its content. */
export const routes = [
  get('/statistic/watermarkSetting/list', () => groups),
  get('/statistic/watermarkContentSetting/list', () => contents),
];
