import { t } from '#/core/i18n';
import { makerModule } from '../internal/makerModule';

const camera = makerModule('RNFaceCollect', () => t('当前设备不支持人脸采集'));

/** Takes the user's face as Base64 text, and makes sure that it is alive. */
export const startFaceCollect = async (options: object): Promise<string> =>
  String(await camera.call('startFaceCollect', options));
