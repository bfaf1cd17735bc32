import { useState } from 'react';
import { t } from '#/core/i18n';
import type { CameraSide } from '#/platform/media/CameraView';
import type { Work } from '../useCapture';
import { BarButton } from './BarButton';
import { CameraIcon } from './CameraIcon';

interface TorchProps {
  isOn: boolean;
  disabled?: boolean;
  onPress: () => void;
}

export const TorchButton = ({ isOn, ...button }: TorchProps) => (
  <BarButton label={t('闪光灯')} {...button}>
    <CameraIcon name={isOn ? 'torchOn' : 'torchOff'} />
  </BarButton>
);

/**
 * The light and side of a camera, with their buttons, which are disabled while it works. The other side may have a
 * camera even if this one has none.
 */
export function useSwitches(work: Work, onReady: (ready: boolean) => void, first: CameraSide = 'back') {
  const [side, setSide] = useState(first);
  const [torch, setTorch] = useState(false);
  const turn = () => {
    onReady(false);
    setSide(side === 'back' ? 'front' : 'back');
  };
  return {
    view: { side, torch },
    torchButton: <TorchButton isOn={torch} disabled={work !== 'idle'} onPress={() => setTorch(!torch)} />,
    turnButton: (
      <BarButton label={t('切换摄像头')} disabled={work === 'busy' || work === 'recording'} onPress={turn}>
        <CameraIcon name="switch" />
      </BarButton>
    ),
  };
}
