/*
 * Builds the form for a progress report and sends what it collects. The field list turns each
 * widget's value into a part of the report, and some fields depend on others: the finish date
 * shows only for a finished state, and the floor only once a type of inspection is chosen. The
 * record form runs these fields and calls `send`, which creates the report under the current
 * project and then announces the change in the store.
 */
import { useDispatch } from 'react-redux';
import { TYPE_GRAPHIC_PROGRESS_INSPECTION } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import type { AppDispatch } from '#/core/state';
import { type Field, refuseWithDialog } from '#/forms/engine';
import { dayLine, gap } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';
import { FormView, type StepPageProps, useRecordForm } from '#/records';
import { moduleDataChanged } from '#/services/moduleData';
import { WaterMarkManager } from '#/services/photoWatermark';
import { createGraphicProgress } from '#/services/progress';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { isFinished } from './floors/groupFloors';

/**
 * A function rather than a constant, so that the names are translated when the form is made and
 * not when the module loads.
 */
const states = () => TYPE_GRAPHIC_PROGRESS_INSPECTION.map(({ code, name }) => ({ code, name: t(name) }));

const needed = { required: true, showStar: true };
/**
 * Called while the fields are made, so the latest day is that of opening the form.
 */
const untilToday = () => ({ configDateScope: { maxDate: new Date() } });

const floorField = (): Field => {
  // The type for which the floor was last shown. It belongs to one field, so a new form starts
  // without it. With type 5 stored, a change to 7 clears the floor and stores 7; the first type
  // chosen clears nothing.
  let shownFor: unknown;
  return viewField('BuildingAndFloorSelectViewNew', {
    dataKey: 'company',
    props: { ...needed, title: t('楼栋楼层') },
    checkVisible: ({ inspectionTypeId }) => !!inspectionTypeId,
    convertProps: (field, { inspectionTypeId }) => {
      // Reset the floor, because it may already be finished for the other type of work.
      if (shownFor && shownFor !== inspectionTypeId) field.value = undefined;
      // Has to follow the comparison above, which would otherwise never see a difference.
      shownFor = inspectionTypeId;
      return { ...field.props, inspectionTypeId };
    },
    convert: ({ floorId, floorName, buildingId, buildingName }) => ({ floorId, floorName, buildingId, buildingName }),
    // Report the missing floor even if no type of work is chosen, so that the user learns of both at once.
    valid: (converted) => (converted?.floorId ? undefined : t('楼栋楼层')),
  });
};

/**
 * The state stands before the finish date, whose `convert` merges the earlier parts to learn
 * whether the work is finished. A day chosen before the state was changed back is then left out.
 */
const fields = (): Field[] => [
  viewField('ImagesSelectView', {
    dataKey: 'files',
    props: {
      title: t('现场照片'),
      maxSelectedCount: 4,
      watermarkSetting: WaterMarkManager.getProgressGraphicWatermarkSetting(),
    },
    convert: (files) => ({ files }),
  }),
  dayLine('photoDate', { title: t('照片日期'), value: Date.now(), ...untilToday() }),
  gap,
  viewField('TextareaView', {
    dataKey: 'description',
    props: { ...needed, title: t('进度描述'), placeholder: t('进度描述(必填项)...') },
    convert: (description) => ({ description }),
  }),
  gap,
  viewField('NewSelectView', {
    dataKey: 'state',
    props: { ...needed, title: t('进度状态'), dataList: states(), forceUpdate: true },
    // `Object` turns a missing choice into an empty object, so the code becomes undefined instead
    // of raising an error.
    convert: (state) => ({ state: Object(state).code }),
  }),
  {
    ...dayLine('finishDate', { title: t('完成时间'), required: true, ...untilToday() }),
    checkVisible: isFinished,
    // The user may have changed the state after choosing the day.
    convert: (finishDate, earlier) => (isFinished(Object.assign({}, ...earlier)) ? { finishDate } : null),
  },
  viewField('InspectionTypeView', {
    dataKey: 'inspectionTypes',
    props: { ...needed, title: t('检查项'), forceUpdate: true },
    convert: ({ id, name }) => ({ inspectionTypeId: id, inspectionTypeName: name }),
  }),
  floorField(),
  viewField('SelectNotifyUserView', {
    dataKey: 'notifyUser',
    props: { title: t('抄送通知') },
    // An empty choice gives null, so no empty list of users is produced.
    convert: (people) => (people.length ? { notificationUsers: people } : null),
  }),
];

/** The form for reporting the progress of a floor. */
export default function GraphicProgressAddView({ navigation, route }: StepPageProps) {
  const dispatch = useDispatch<AppDispatch>();
  const { form, isReady } = useRecordForm({
    navigation,
    page: route,
    params: route.params,
    makeFields: fields,
    question: 'patrol',
    refuse: refuseWithDialog,
    // If the creation fails, the error leaves this function before the store is told or success is
    // shown.
    send: async (values, { submitKey }) => {
      await createGraphicProgress(storage.loadProject(), values, submitKey);
      dispatch(moduleDataChanged());
      Toast.success(t('提交成功'), 1.5);
      return true;
    },
  });
  if (!isReady) return <LoadingView />;
  return <FormView form={form} actions={[{ text: t('提交'), tone: 'main', onPress: () => void form.submit() }]} />;
}
