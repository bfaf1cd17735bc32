import { useState } from 'react';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { callRobot } from '#/platform/device/siteRobot';
import { wifiList } from '#/platform/device/wifi';
import { Toast } from '#/widgets/overlay/Toast';
import { type Answers, DeviceTrials } from './DeviceTrials';
import { tryDevice } from './tryDevice';

const repairs = { 修复同步1: { A: '1', G: '结构1' }, 修复同步2: { A: '1', G: '结构' } };

/** Test page for a scanning robot: its networks, its state, and the repair of its scans. */
export default function RobotDemoPage({ navigation }: { navigation: MaybeNavigator }) {
  const [answers, setAnswers] = useState<Answers>({});
  const ask = (name: keyof Answers, work: () => Promise<unknown>) => () =>
    void tryDevice(async () => {
      const answer = await work();
      setAnswers((now) => ({ ...now, [name]: answer }));
    });
  const { list: scanRecords = [] } = Object(answers.files) as { list?: unknown[] };
  const trials = [
    { title: '获取Wi-Fi列表', onClick: ask('networks', wifiList) },
    { title: '机器人信息', onClick: ask('device', () => callRobot('robotInfo')) },
    { title: '获取扫描记录', onClick: ask('files', () => callRobot('robotGetScanList', {})) },
    ...Object.entries(repairs).map(([title, wanted]) => ({
      title,
      onClick: () => {
        if (scanRecords.length) ask('progress', () => callRobot('robotRepairSync', wanted))();
        else Toast.info(t('没有文件'));
      },
    })),
  ];
  return (
    <DeviceTrials
      navigation={navigation}
      title={t('机器人')}
      trials={trials}
      shown={['camera', 'state', 'device', 'files', 'progress', 'networks']}
      answers={answers}
    />
  );
}
