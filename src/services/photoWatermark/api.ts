import { type RequestOptions, requestJSON } from '#/transport/request';

/** One line of the watermark, for example the time. */
export interface WatermarkContent {
  code: string;
  name: string;
  opened: boolean;
}

/** A module whose photos can have the watermark. Groups contain modules as children. */
export interface WatermarkModule {
  code?: string;
  opened?: boolean;
  children?: WatermarkModule[];
}

const options: RequestOptions = { silent: true, kind: 'copyFirst' };

export const watermarkSetting = () => requestJSON<WatermarkModule[]>('/statistic/watermarkSetting/list', options);

export const watermarkContentSetting = () =>
  requestJSON<WatermarkContent[]>('/statistic/watermarkContentSetting/list', options);
