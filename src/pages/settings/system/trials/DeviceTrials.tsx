import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { AppText } from '#/widgets/AppText';
import { type Trial, TrialButtons } from './TrialButtons';

const titles = {
  camera: '相机信息：',
  state: '相机状态：',
  device: '设备状态：',
  files: '文件列表：',
  progress: '文件进度：',
  networks: 'wifiList',
};

/** The last replies of a device, by request. */
export type Answers = Partial<Record<keyof typeof titles, unknown>>;

interface Props {
  navigation: MaybeNavigator;
  title: string;
  trials: readonly Trial[];
  shown: readonly (keyof typeof titles)[];
  answers: Answers;
}

/** Test page for a device that the phone reaches over the device's own Wi-Fi. */
export const DeviceTrials = ({ navigation, title, trials, shown, answers }: Props) => (
  <TrialButtons navigation={navigation} title={title} heading={t('wifi组件功能测试')} trials={trials}>
    {shown.map((name) => (
      <AppText key={name}>{`${t(titles[name])}${JSON.stringify(answers[name]) ?? ''}`}</AppText>
    ))}
  </TrialButtons>
);
