import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';
import type { Problems, Values } from '#/forms/engine';
import type { MediaFile } from '#/media/files/mediaFile';
import { fileOfShot } from '#/media/sources';
import { tasksChanged } from '#/offline/fixedPoints/changes';
import { StepPage, type StepPageProps } from '#/records';
import { showSubmitted } from '#/records/form/showSubmitted';
import { loadPageRights } from '#/rights/pageRights';
import { predicates } from '#/rights/predicates';
import type { FixedPoint } from '#/services/fixedPoints';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { PageHeader } from '#/widgets/header/PageHeader';
import { Toast } from '#/widgets/overlay/Toast';
import { TaskDetails } from '../detail/TaskDetails';
import { FixPointService, type Opened, type VisitInput } from '../FixPointService';
import { SOURCE_TASK, SOURCE_TASKS_SAVE, type VisitParams } from '../openPages';
import { getStateText, getTypeName, isSubmitted } from '../tasks';
import { type Visit, visitFields } from './visitFields';

interface Params {
  localParams?: VisitParams;
  /** The content of the scanned code. */
  scanResult?: { projectId?: string; pointId?: string };
}

type Props = StepPageProps<Params>;

/** Returns why the scanned code doesn't fit the task or the project. */
function mismatch({ localParams: visit = {}, scanResult: code = {} }: Params): string | undefined {
  if (visit.source === SOURCE_TASKS_SAVE) return undefined;
  if (!sameId(visit.projectId ?? storage.loadProject(), code.projectId)) return t('当前项目与巡视点项目不一致');
  if (visit.source === SOURCE_TASK && !sameId(visit.pointId, code.pointId)) return t('当前任务与二维码巡视点不一致');
}

/** The scanner's photo of the code becomes one of the visit's photos. If it can't be read, the user takes another. */
async function photoOfCode({ pictureInfo }: VisitParams): Promise<MediaFile | undefined> {
  if (!pictureInfo?.uri) return undefined;
  try {
    return { ...(await fileOfShot({ path: pictureInfo.uri })), randomKey: String(Date.now()) };
  } catch (error) {
    logError('photo of a code', error);
    return undefined;
  }
}

interface Loaded extends Visit {
  /** The task, which another user may have finished meanwhile. */
  task?: Awaited<ReturnType<typeof FixPointService.getFixPointInspectionDetail>>;
  isSafetyRecord: boolean;
}

/** Whether visits are safety records. Loads the rights, since a form restored after a login has no list before it. */
const makesSafetyRecords = async (): Promise<boolean> => {
  await loadPageRights('FixPointInspectionListPage').catch((error) => logError('rights on visits', error));
  return predicates.isBrowseFixPointSafety();
};

async function load({ localParams: visit = {}, scanResult = {} }: Params): Promise<Loaded | undefined> {
  const projectId = visit.projectId ?? storage.loadProject();
  const { inspectionId } = visit;
  if (inspectionId) {
    const [task, isSafetyRecord, photo] = await Promise.all([
      FixPointService.getFixPointInspectionDetail(projectId, inspectionId),
      makesSafetyRecords(),
      photoOfCode(visit),
    ]);
    return task && { point: { ...task, ...visit }, record: task, photo, task, isSafetyRecord };
  }
  const [point, isSafetyRecord, photo] = await Promise.all([
    FixPointService.getPoint({ projectId, pointId: scanResult.pointId ?? '' }),
    makesSafetyRecords(),
    photoOfCode(visit),
  ]);
  return { point, record: {}, photo, isSafetyRecord };
}

const missing = ({ description, files }: Values): Problems => ({
  description: description ? undefined : t('请填写现场描述情况！'),
  files: (files as MediaFile[] | undefined)?.length ? undefined : t('请添加照片！'),
});

/** The two buttons are close together, so the question repeats which one was pressed. */
const verdict = (text: string, qualified: boolean, { name }: FixedPoint) => ({
  text,
  sets: { qualified },
  question: {
    title: t('是否确认提交？'),
    // Without a network, the name of a point without a task is unknown.
    text: `${name ? `“${name}” ` : ''}${text}\n${t('一旦确认提交将无法修改！')}`,
    confirm: t('确认'),
  },
});

const Details = ({ detail }: { detail: Loaded }) => detail.task && <TaskDetails task={detail.task} />;

function VisitForm({ navigation, route }: Props) {
  const { localParams: visit = {}, scanResult = {} } = route.params;
  const pointId = visit.pointId ?? scanResult.pointId ?? '';
  /** The record is sent to the project of its point, even if the user has switched projects since. */
  const [projectId] = useState(() => visit.projectId ?? storage.loadProject());

  const send = async (
    { qualified, opened, ...values }: Values,
    { point, isSafetyRecord }: Loaded,
    submitKey: string,
  ) => {
    Toast.loading(t('正在执行'), 0, undefined, true);
    const isSubmitted = typeof qualified === 'boolean';
    const record: VisitInput = {
      ...values,
      ...(isSafetyRecord && { moduleCode: 'safetyFixedPointInspection' }),
      ...(isSubmitted && { qualified }),
    };
    let { inspectionId } = visit;
    let keeper = 'server';
    if (inspectionId) {
      const place = { projectId, inspectionId };
      keeper = await FixPointService.createFixPointInspection(place, record, submitKey, opened as Opened);
    } else {
      const place = { projectId, pointId };
      inspectionId = await FixPointService.createFixPointInspectionInfoTemporary(place, record, submitKey);
      if (!inspectionId) {
        showSubmitted({ isQueued: true });
        return true;
      }
    }
    Toast.hide();
    if (keeper === 'nobody') return false;
    tasksChanged();
    if (keeper === 'device') {
      Toast.info(t('网络未连接，已保存在本机，联网后自动提交'));
      return isSubmitted || (() => undefined);
    }
    return () => {
      if (!isSubmitted) return Toast.success(t('保存成功'), 1.5);
      const { segmentName, treePathName } = point;
      const finding = { segmentName, treePathName, ...values };
      const params = { pointId, inspectionId, projectId, isNormal: qualified, finding };
      storage.replaceNext(navigation, 'CreateFixPointInspectionResultPage', params);
    };
  };

  return (
    <StepPage<Loaded>
      {...{ navigation, route }}
      Details={visit.inspectionId ? Details : undefined}
      title={getTypeName(visit.taskType)}
      question="leaving"
      load={() => load(route.params)}
      obsoleteState={({ task }) => (task && isSubmitted(task) ? getStateText(task.state) : undefined)}
      fields={(_form, loaded) => visitFields(loaded, loaded.isSafetyRecord)}
      check={(values) => (typeof values.qualified === 'boolean' ? missing(values) : undefined)}
      send={send}
      buttons={({ detail: { point, isSafetyRecord } }) => [
        ...(visit.inspectionId && !isSafetyRecord ? [{ text: t('保存') }] : []),
        { ...verdict(t('发现隐患'), false, point), tone: 'return' },
        { ...verdict(t('正常'), true, point), tone: 'main' },
      ]}
    />
  );
}

/** The form for the result of a visit, opened after the code of the point was scanned. */
export default function CreateFixPointInspectionPage(props: Props) {
  const { navigation, route } = props;
  const problem = mismatch(route.params);
  useEffect(() => {
    if (!problem) return;
    ActionModal.alertTip(problem, undefined, {
      text: t('确认'),
      onPress: () => storage.goBack(navigation, route.key),
    });
  }, [problem, navigation, route.key]);
  if (!problem) return <VisitForm {...props} />;
  return (
    <View style={{ flex: 1, backgroundColor: color.page }}>
      <PageHeader
        title={getTypeName(route.params.localParams?.taskType)}
        onBack={() => storage.goBack(navigation, route.key)}
      />
    </View>
  );
}
