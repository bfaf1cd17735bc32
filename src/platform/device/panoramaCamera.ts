import { t } from '#/core/i18n';
import { makerModule } from '../internal/makerModule';

const camera = makerModule('RNINSCamera', () => t('未安装360相机组件'));

/** Calls a function of the camera that takes pictures all around. */
export const callCamera = camera.call;

/** Hears news of the camera, until the result is called; there are none in a build without its maker's software. */
export const onCameraNews = (event: string, hear: (state: Record<string, unknown>) => void) =>
  camera.isInstalled() ? camera.hear(event, hear) : () => undefined;
