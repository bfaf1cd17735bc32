import { useEffect, useState } from 'react';
import { Image } from 'react-native';
import { BleStatusButton } from '#/choosers/devices/BleStatusButton';
import { onSelectDevice } from '#/choosers/devices/selectDevice';
import { t } from '#/core/i18n';
import type { PageName } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import type { MediaFile } from '#/media/files/mediaFile';
import { ImageChooserView } from '#/media/ImageChooserView';
import { SimpleVideoRecordView } from '#/media/video/VideoRecordView';
import { startFaceCollect } from '#/platform/device/faceCapture';
import { on } from '#/platform/events';
import { getBuildingList } from '#/services/projectSetup';
import { recogniseFace } from '#/services/siteRecords/clockIn';
import { reasonOf } from '#/transport/showFailure';
import { AppText } from '#/widgets/AppText';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { BimGlobalLeftDrawer, BimGlobalLeftDrawerView } from './BimGlobalLeftDrawer';
import { TrialButtons } from './TrialButtons';
import { tryDevice } from './tryDevice';

const places = {
  moduleDataKey: 'QualityInspectionPositionDict2',
  url: '/quality/qualityInspectionOtherBuilding',
  idKey: 'id',
  parentIdKey: 'parentId',
  search: true,
  multiple: true,
  canSelectRoot: true,
  onlyLeafCheck: true,
};

const place = {
  buildingId: 1,
  buildingName: '1号楼',
  unitId: 2,
  unitName: '2单元',
  floorId: 3,
  floorName: '3层',
  id: 5,
  name: '305',
};

/** Test page for the client's own components. It opens them and shows what they return. */
export default function ComponentDemoPage({ navigation }: { navigation: MaybeNavigator }) {
  const [result, setResult] = useState('');
  const [reading, setReading] = useState('{}');
  const [photos, setPhotos] = useState<readonly MediaFile[]>([]);
  const [videos, setVideos] = useState<readonly MediaFile[]>([]);
  const [face, setFace] = useState('');
  const [selectedItems, setSelectedItems] = useState<unknown[]>([]);
  useEffect(() => on('BleDataUpdate', (data) => setReading(JSON.stringify(data ?? {}))), []);

  const show = (value: unknown) => setResult(JSON.stringify(value));
  const open = (page: PageName, params: Record<string, unknown>) => () => storage.pushNext(navigation, page, params);
  const scan = { title: t('扫一扫'), scanCallback: show };
  const takeItems = (items: unknown[], ok: boolean) => ok && setSelectedItems(items);
  const floors = (
    <BimGlobalLeftDrawerView
      title={t('楼栋楼层')}
      loadData={async () =>
        (await getBuildingList(storage.getTenantId(), storage.loadProject())).map((building) => ({
          ...building,
          children: building.floors,
        }))
      }
      onItemSelected={({ name, selected }) => show({ name, selected })}
    />
  );
  const recognise = async () => {
    const image = await startFaceCollect({ LiveMode: true, scale: 0.5 });
    setFace(`data:image/png;base64,${image}`);
    await recogniseFace(image).then(show, (error) => show({ message: reasonOf(error, t('操作失败')) }));
  };
  const askNext = () =>
    ActionModal.alertConfirmSuccess(
      '',
      t('提交成功，您可以继续创建或者退出'),
      { text: t('提交并创建下一个'), onPress: () => Toast.info(t('点击了 创建下一个')) },
      { text: t('退出'), onPress: () => Toast.info(t('点击了 退出')) },
    );
  const trials = [
    { title: '扫一扫', onClick: open('ScanPage', scan) },
    { title: '扫一扫+拍照', onClick: open('QrScanAndTakePicturePage', { ...scan, needPictureInfo: true }) },
    { title: '操作成功弹窗测试', onClick: askNext },
    { title: '公司巡检2.0', onClick: open('PatrolInspectionMainPage', { title: t('公司巡检2.0') }) },
    {
      title: '公司巡检2.0 任务模式',
      onClick: open('PatrolInspectionMainPage', { title: t('公司巡检2.0 任务模式'), item: { taskItemId: '1' } }),
    },
    { title: '项目管理', onClick: open('ProjectsPage', { title: t('项目管理') }) },
    {
      title: '选择树组件',
      onClick: open('TreeDataSelectPage', {
        title: t('选择部位'),
        config: { ...places, selectedItems },
        callback: takeItems,
      }),
    },
    { title: '左侧树组件', onClick: () => BimGlobalLeftDrawer.open(floors) },
    { title: '相册-新-网格', onClick: open('QRNGalleryListPage', { mode: 'GRID', isEdit: false }) },
    { title: '相册-新-分组', onClick: open('QRNGalleryListPage', { mode: 'SECTION', isEdit: false }) },
    {
      title: 'APP相册-新',
      onClick: open('QRNAppGalleryListPage', {
        isAppGallery: true,
        mode: 'SECTION',
        isManager: false,
        isEdit: false,
        dataKey: 'QRNAppGalleryListPageNew',
        maxCount: 36,
      }),
    },
    {
      title: 'APP相册-新-管理',
      onClick: open('QRNAppGalleryListPage', { isAppGallery: true, mode: 'SECTION', isManager: true }),
    },
    {
      title: '拍照-包含位置信息',
      onClick: open('SimpleCameraPage', {
        positionDatas: [place],
        callback: (file: object, bSuccess: boolean) => show({ file, bSuccess }),
      }),
    },
    { title: '连接蓝牙', onClick: () => void onSelectDevice() },
    { title: 'startFaceCollect', onClick: () => void tryDevice(recognise) },
  ];
  return (
    <TrialButtons navigation={navigation} title={t('组件演示')} trials={trials} right={<BleStatusButton />}>
      <ImageChooserView files={photos} maxSelectedCount={9} onChange={setPhotos} />
      <SimpleVideoRecordView videos={videos} onChange={setVideos} />
      <AppText>{`bleData:${reading}`}</AppText>
      <AppText role="status">{`${t('返回结果：')}${result}`}</AppText>
      {!!face && <Image source={{ uri: face }} style={{ width: 320, height: 320 }} />}
    </TrialButtons>
  );
}
