/*
 * Builds the form with which failed readings of a bill are rectified by a description and photos,
 * or handed over to another person. The page loads the bill and passes it to the fields, the
 * buttons and the sending function. Sending uploads the photos first and then submits the record;
 * handing over opens the list of people, assigns the chosen one and closes the page. Both requests
 * run through the same helper, and its falsy result ends the step before a success is shown.
 */
import type { Person, UserListItem } from '#/choosers/people/chooserParams';
import { CREATE_TYPE_REVIEW, QC_STATE_UNRECTIFIED, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import type { Field } from '#/forms/engine';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import { viewField } from '#/forms/viewField';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { uploadFailure } from '#/media/files/uploadFailure';
import { handOverQuestion, roundAfter, StepPage, type StepPageProps } from '#/records';
import { showSubmitted } from '#/records/form/showSubmitted';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import type { Written } from '#/services/bills/slots';
import {
  createSubmitMeasurementRectification,
  type MeasurementBill,
  measurementRectificationAssignment,
} from '#/services/measurement';
import { WaterMarkManager } from '#/services/photoWatermark';
import { isClientOffline } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';
import { change } from '../bill/billActions';
import { headOf } from '../bill/lastReadings';
import { loadBill } from '../bill/loadBill';
import { MeasurementDetailView } from '../detail/MeasurementDetailView';
import MeasurementReviewCreatePage from '../review/MeasurementReviewCreatePage';

/**
 * Entries without a name are left out, so they neither appear in the row nor count as assigned
 * when another person is chosen.
 */
const assigneesOf = ({ inspectionInfo }: MeasurementBill) =>
  (inspectionInfo.assignmentUsers ?? []).filter(({ userNameTo }) => userNameTo);

const fields = (bill: MeasurementBill, files?: readonly MediaFile[]): Field[] => [
  viewField('TextareaView', {
    dataKey: 'description',
    props: { title: t('现场情况描述'), placeholder: t('现场情况描述...'), maxLength: 255 },
    convert: (description) => ({ description }),
  }),
  viewField('ImagesSelectView', {
    dataKey: 'files',
    value: files,
    props: {
      title: t('现场照片'),
      maxSelectedCount: 9,
      watermarkSetting: WaterMarkManager.getQualityMeasurementWatermarkSetting(),
    },
    convert: (chosen) => ({ files: chosen }),
  }),
  {
    dataKey: 'assignees',
    checkVisible: () => assigneesOf(bill).length > 0,
    render: () => (
      <DetailLinkRow
        title={t('当前被分派人：')}
        content={assigneesOf(bill)
          .map(({ userNameTo }) => userNameTo)
          .join()}
        hideArrow
      />
    ),
  },
];

/** Lets the user choose another person of the responsible firm to whom the bill wasn't assigned yet. */
function chooseAssignee(bill: MeasurementBill, navigation: Navigator, take: (person: Person) => void) {
  const { constructionCompanyId, responsibleUserId } = bill.inspectionInfo;
  const assigned = assigneesOf(bill).map(({ userIdTo }) => userIdTo);
  const item: UserListItem = {
    selectedUsers: [...assigned, storage.getMemberId()].map((userId) => ({ userId })),
    userTypes: ['SGDW'],
    single: true,
    handsOver: true,
    // A person without a department is matched by the id of the firm instead. If 3 and 4 are
    // assigned and 5 is responsible, the filter leaves out 3, 4, 5, the current user and everyone
    // whose firm differs from the bill's.
    filter: ({ userId, id, coperationCorpId, deptId = coperationCorpId }, isCurrentUser) =>
      !isCurrentUser &&
      sameId(deptId, constructionCompanyId) &&
      ![...assigned, responsibleUserId].some((one) => sameId(one, userId ?? id)),
    onUserSelected: ([person]) => person && take(person),
  };
  storage.pushNext(navigation, 'UserListPage', { item });
}

async function assign({ inspectionInfo }: MeasurementBill, person: Person, onDone: () => void): Promise<void> {
  // A person may carry userId and userName or just id and name, so the second pair fills in where
  // the first is undefined.
  const { userId = person.id, userName = person.name } = person;
  if (!userId || !userName) return Toast.info(t('未选择分派人'), 1);
  // The helper's result is only used as a yes or no, so the reply gets to the message through this
  // variable.
  let reply: Written = {};
  const send = async () => {
    reply = await measurementRectificationAssignment(storage.loadProject(), {
      inspectionId: inspectionInfo.id,
      assignmentUsers: [{ userIdTo: userId, userNameTo: userName }],
    });
  };
  if (!(await change(send, t('任务分派失败')))) return;
  showSubmitted(reply, `${t('任务分派成功, 整改任务已分派给')}${userName}`);
  onDone();
}

async function send(description: unknown, chosen: unknown, bill: MeasurementBill, submitKey: string) {
  const { id } = bill.inspectionInfo;
  Toast.loading(t('加载中...'), 0, undefined, true);
  // The handler returns nothing, so a failed upload yields undefined. The check below then returns
  // false, and no record is submitted without its photos.
  const files = await sendFiles(chosen as MediaFile[] | undefined).catch((error) => {
    logError('files of a rectification', error);
    Toast.fail(uploadFailure(error, t('上传图片失败！')), 1);
  });
  if (!files) return false;
  // The record refers to the latest progress entry, or to the bill itself while there is none.
  // With the entries 11 and 12, flawId is 12; with an empty list, it is the bill's id.
  const flawId = bill.progressInfos.at(-1)?.id ?? id;
  const record = { description: String(description ?? ''), inspectionId: id, flawId, files };
  let reply: Written = {};
  const submit = async () => {
    reply = await createSubmitMeasurementRectification(storage.loadProject(), record, submitKey);
  };
  if (!(await change(submit, t('提交失败')))) return false;
  showSubmitted(reply);
  return true;
}

const Details = ({ detail }: { detail: MeasurementBill }) => <MeasurementDetailView bill={detail} readonly />;

interface Params {
  qualityCheckListId: Id;
  createType?: string;
  /** Photos that the page before has already taken. */
  files?: readonly MediaFile[];
}

/** The form for the rectification of failed readings. They are measured again in a review. */
export default function MeasurementRectificationCreatePage({ navigation, route }: StepPageProps<Params>) {
  const { qualityCheckListId: id, createType, files } = route.params;
  // A review has a form of its own, so it is returned before anything of the rectification is set
  // up. It gets only the bill's id, not the photos.
  if (createType === CREATE_TYPE_REVIEW) {
    return <MeasurementReviewCreatePage navigation={navigation} route={{ params: { inspectionDetail: { id } } }} />;
  }
  // The obsolete state is undefined only while the bill is unrectified; in another state, it is
  // the text of that state. Handing over is offered only with a connection, whereas the submit
  // button is there in both cases.
  return (
    <StepPage
      {...{ navigation, route, Details }}
      title={t('整改')}
      question="unsaved"
      load={() => loadBill(storage.loadProject(), id)}
      reloadOn={[RECORDS_CHANGED]}
      obsoleteState={({ inspectionInfo }) =>
        inspectionInfo.qcState === QC_STATE_UNRECTIFIED ? undefined : toQcStateShow(inspectionInfo)
      }
      roundOf={({ progressInfos }) => roundAfter(progressInfos)}
      head={headOf}
      fields={(_form, bill) => fields(bill, files)}
      send={({ description, files: chosen }, bill, submitKey) => send(description, chosen, bill, submitKey)}
      buttons={({ detail, values, close }) => [
        ...(!isClientOffline()
          ? [
              {
                text: t('分派任务'),
                question: handOverQuestion(values),
                // The page closes only after a successful assignment, because assign calls close
                // as its last step. Without a person or after a failed request, it returns earlier
                // and the form stays open.
                onPress: () => chooseAssignee(detail, navigation, (person) => void assign(detail, person, close)),
              },
            ]
          : []),
        { text: t('提交'), tone: 'main' },
      ]}
    />
  );
}
