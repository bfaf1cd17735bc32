import { useCallback, useEffect, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { allowPath, OfflineManager2 } from '#/offline/fileTasks';
import { type CameraFile, Ins360CameraApi, nameOfFile } from '#/pages/settings/system/trials/panoramaCamera';
import { read } from '#/transport/ask';
import { Toast } from '#/widgets/overlay/Toast';
import { type Answers, DeviceTrials } from './DeviceTrials';
import { tryDevice } from './tryDevice';

const SECONDS = 40;
/** State of the camera when a recording is complete. */
const FINISHED = 4;
const ON_CAMERA = '/storage/DCIM/Camera01/';

interface UploadPasses {
  endpoint?: string;
  fileKeys?: string[];
}

const noFile = () => Toast.info(t('没有文件'));

const upload = async (names: readonly string[]) => {
  const fileUrls = names.map((name) => `${ON_CAMERA}${name}`).join();
  const { data } = await read<{ data?: { hw?: UploadPasses } }>('/lum-ora/panorama/obsUploadSecertInfo', { fileUrls });
  const hw = data?.hw;
  if (!hw) return noFile();
  for (const [index, name] of names.entries()) {
    const url = `/sdcard/_360File/${name}`;
    allowPath(url);
    const extData = {
      bucket: 'panorama',
      endPoint: hw.endpoint,
      extension: 'insv',
      objectKey: hw.fileKeys?.[index],
      // biome-ignore lint/suspicious/noTemplateCurlyInString: the server replaces it
      logicalUserKey: '${tfname}',
      progressTopic: 'taskProcess360Update',
      stateTopic: 'taskState360Update',
      url,
      ...hw,
    };
    const own = { logicalUserKey: name, name, userKey: name, extention: 'insv', moduleCode: 'panorama' };
    const task = { ...own, extData: JSON.stringify(extData), taskType: 'ObsUploadTask', fileSource: 'obs' };
    await OfflineManager2.addTask(task, index === names.length - 1);
  }
};

/** Test page for a 360° camera: its state, a recording, and the upload of its files. */
export default function Ins360CameraDemoPage({ navigation }: { navigation: MaybeNavigator }) {
  const [answers, setAnswers] = useState<Answers>({});
  const listeners = useRef<({ remove: () => void } | undefined)[]>([]);
  const files = (answers.files as { fileList?: CameraFile[] } | undefined)?.fileList ?? [];
  const put = (name: keyof Answers, value: unknown) => setAnswers((now) => ({ ...now, [name]: value }));

  const forget = useCallback(() => {
    for (const listener of listeners.current) listener?.remove();
    listeners.current = [];
  }, []);
  useEffect(() => forget, [forget]);
  const listen = () => {
    if (!listeners.current.length) {
      listeners.current = [
        Ins360CameraApi.addCameraStateChangeListener((state) => {
          put('state', state);
          Toast.info(JSON.stringify(state));
        }),
        Ins360CameraApi.addDeviceStateChangeListener((state) => {
          put('device', state);
          const { type, state: step, filePaths } = state;
          if (type !== 'captureStatus' || step !== FINISHED || !Array.isArray(filePaths)) return;
          put('files', { fileList: filePaths.map((filename: string) => ({ filename })) });
        }),
      ];
    }
    Toast.info('OK');
  };
  const ask = (work: () => Promise<unknown>, name?: keyof Answers) => () =>
    void tryDevice(async () => {
      const answer = await work();
      if (name) put(name, answer);
    });
  const fetchFile = (index: number) => {
    const name = nameOfFile(files[index]?.filename);
    if (name) ask(() => Ins360CameraApi.setFileSync(name), 'progress')();
    else noFile();
  };
  const trials = [
    { title: '注册连接监听', onClick: listen },
    {
      title: '断开连接监听',
      onClick: () => {
        forget();
        Toast.info('OK');
      },
    },
    { title: '连接相机', onClick: ask(Ins360CameraApi.openCamera) },
    { title: '断开连接', onClick: ask(Ins360CameraApi.closeCamera) },
    { title: '开始录像', onClick: ask(() => Ins360CameraApi.startTimeLapse(SECONDS)) },
    { title: '结束录像', onClick: ask(Ins360CameraApi.stopTimeLapse) },
    { title: '相机状态', onClick: ask(Ins360CameraApi.cameraInfo, 'camera') },
    { title: '获取文件列表', onClick: ask(Ins360CameraApi.getCameraFileList, 'files') },
    { title: '同步文件00', onClick: () => fetchFile(1) },
    { title: '同步文件01', onClick: () => fetchFile(0) },
    {
      title: '上传文件01 02',
      onClick: () => {
        const [first, second] = files.map(({ filename }) => nameOfFile(filename));
        if (first && second) ask(() => upload([second, first]))();
        else noFile();
      },
    },
    { title: '停止所有任务', onClick: ask(() => OfflineManager2.stopAllTask()) },
  ];
  return (
    <DeviceTrials
      navigation={navigation}
      title={t('360相机')}
      trials={trials}
      shown={['camera', 'state', 'device', 'files', 'progress']}
      answers={answers}
    />
  );
}
