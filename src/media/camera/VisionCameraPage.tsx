import { CardStyleInterpolators, type StackScreenProps } from '@react-navigation/stack';
import { useLayoutEffect } from 'react';
import type { VisionCameraParams } from './params';
import { VisionCameraView } from './VisionCameraView';

export { QRNAppGalleryEntryView } from './QRNAppGalleryEntryView';

/** A swipe across the camera moves the watermark, so it must not lead back. */
export default function VisionCameraPage(props: StackScreenProps<Record<string, VisionCameraParams>>) {
  const { navigation } = props;
  useLayoutEffect(() => {
    navigation.setOptions({
      gestureEnabled: false,
      cardStyleInterpolator: CardStyleInterpolators.forFadeFromBottomAndroid,
    });
  }, [navigation]);
  return <VisionCameraView {...props} />;
}
