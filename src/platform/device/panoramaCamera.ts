import { t } from '#/core/i18n';
import { makerModule } from '../internal/makerModule';

const camera = makerModule('RNINSCamera', () => t('未安装360相机组件'));

/** Calls a function of the 360° camera. */
export const callCamera = camera.call;

/** Subscribes to events of the camera, until the result is called. Builds without the maker's SDK have no events. */
export const onCameraEvent = (event: string, listener: (state: Record<string, unknown>) => void) =>
  camera.isInstalled() ? camera.listen(event, listener) : () => undefined;
