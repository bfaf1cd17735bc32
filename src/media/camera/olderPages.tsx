/*
 * Keeps older page names working by rendering the current camera page with fixed settings in its
 * route.
 */
import { type ComponentProps, useMemo } from 'react';
import type { VisionCameraParams } from './params';
import VisionCameraPage from './VisionCameraPage';

type Props = ComponentProps<typeof VisionCameraPage>;

/**
 * The fixed settings are spread last, so they win over the caller's params. The merged route stays
 * the same object until the original route changes.
 */
const useSettings = (route: Props['route'], settings: VisionCameraParams) =>
  useMemo(() => ({ ...route, params: { ...route.params, ...settings } }), [route, settings]);

// Older page names of the camera, with their limits. Tenants may still use them.
const photos: VisionCameraParams = { cameraMode: 'ONLY_PHOTO' };
const videos: VisionCameraParams = { cameraMode: 'ONLY_VIDEO', maxSeconds: 15, isSmall: true };

export const CameraPage = (props: Props) => <VisionCameraPage {...props} route={useSettings(props.route, photos)} />;

export const VideoRecordPage = (props: Props) => (
  <VisionCameraPage {...props} route={useSettings(props.route, videos)} />
);
