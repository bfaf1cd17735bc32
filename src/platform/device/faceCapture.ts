import { t } from '#/core/i18n';
import { makerModule } from '../internal/makerModule';

const camera = makerModule('RNFaceCollect', () => t('当前设备不支持人脸采集'));

/** Takes a picture of the user's face, checks that it is a live person, and returns it as Base64. */
export const startFaceCollect = async (options: object): Promise<string> =>
  String(await camera.call('startFaceCollect', options));
