import { useState } from 'react';
import { t } from '#/core/i18n';
import type { CameraSide } from '#/platform/media/CameraView';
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

/** The light and the side of a camera, with their buttons, which rest while it works. */
export function useSwitches(idle: boolean, onReady: (ready: boolean) => void, first: CameraSide = 'back') {
  const [side, setSide] = useState(first);
  const [torch, setTorch] = useState(false);
  const turn = () => {
    onReady(false);
    setSide(side === 'back' ? 'front' : 'back');
  };
  return {
    view: { side, torch },
    torchButton: <TorchButton isOn={torch} disabled={!idle} onPress={() => setTorch(!torch)} />,
    turnButton: (
      <BarButton label={t('切换摄像头')} disabled={!idle} onPress={turn}>
        <CameraIcon name="switch" />
      </BarButton>
    ),
  };
}
