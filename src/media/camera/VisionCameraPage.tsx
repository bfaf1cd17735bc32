import type { StackScreenProps } from '@react-navigation/stack';
import { useLayoutEffect } from 'react';
import type { VisionCameraParams } from './params';
import { VisionCameraView } from './VisionCameraView';

export { QRNAppGalleryEntryView } from './QRNAppGalleryEntryView';

/** No swipe to go back: a swipe across the camera moves the watermark. */
export default function VisionCameraPage(props: StackScreenProps<Record<string, VisionCameraParams>>) {
  const { navigation } = props;
  useLayoutEffect(() => {
    navigation.setOptions({ gestureEnabled: false, animation: 'fade_from_bottom' });
  }, [navigation]);
  return <VisionCameraView {...props} />;
}
