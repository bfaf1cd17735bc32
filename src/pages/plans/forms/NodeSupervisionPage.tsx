/*
 * Holds the two ends of a supervision: one page requests that somebody deals with a node, the
 * other replies to such a request. The request page loads the node again and fills in its segment,
 * while the reply page works on the record it was opened with. Both gather missing fields into one
 * message through `refuse`, and both call `publishChange` once the server has accepted the data.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import type { Field, Values } from '#/forms/engine';
import { needed } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';
import { InfoRows, StepPage, type StepPageProps } from '#/records';
import { type PlanNode, type PlanSupervision, replyToSupervision, superviseNode } from '#/services/plans';
import { Toast } from '#/widgets/overlay/Toast';
import { namesOf } from '../detail/entries';
import { publishChange } from '../node/publishChange';
import { getShowTime } from '../node/states';
import { DayOffsetStepperRow } from './DayOffsetStepperRow';
import { notifiedField, photos, text } from './fields';
import { headOf, loadNode, type NodeParams } from './NodeStepPage';

/** Lists all missing fields in one message. */
const refuse = (missing: string[]) => Toast.info(`${missing.join('、')}${t(',字段必须填写')}`, 3);

/**
 * Files the chosen videos under the key `videos`. The field is not wrapped in `needed`, so both
 * pages accept a form without them.
 */
const videos = (): Field =>
  viewField('VideosSelectView', { dataKey: 'videos', convert: (files) => ({ videos: files }) });

/**
 * The second argument of `needed` and the `missing` option of `text` are bare field names here,
 * not sentences, because `refuse` joins them. Two missing fields give, for example,
 * '现场照片、检查单位,字段必须填写'.
 */
const fields = ({ segmentId, segmentName }: PlanNode): Field[] => [
  needed(photos(), t('现场照片')),
  videos(),
  needed(
    viewField('SegmentSelectView', {
      dataKey: 'segmentId',
      value: segmentId ? { id: segmentId, name: segmentName } : undefined,
      props: { title: t('标段 ') },
      // One chosen object becomes two flat properties of the request. The initial value above has
      // the same shape of `id` and `name`, so an untouched segment converts in the same way.
      convert: ({ id, name }) => ({ segmentId: id, segmentName: name }),
    }),
    t('标段'),
  ),
  needed(
    viewField('CompanySelectViewAll', {
      dataKey: 'inspectionCompanyId',
      props: { title: t('检查单位') },
      convert: ({ id, name }) => ({ inspectionCompanyId: id, inspectionCompanyName: name }),
    }),
    t('检查单位'),
  ),
  text('description', {
    title: '现场情况描述',
    placeholder: '现场情况描述(必填项)...',
    maxLength: 255,
    missing: '现场情况描述',
  }),
  needed(
    viewField('SelectOrgUsersView', {
      dataKey: 'responsibleUserId',
      props: { title: t('整改责任人'), single: true },
      // The picker returns a list even for a single person, so the first entry is taken. An empty
      // list gives four undefined properties, and the optional access keeps it from throwing.
      convert: ([person]) => ({
        responsibleUserId: person?.userId,
        responsibleUserName: person?.userName ?? person?.name,
        responsibleDeptId: person?.deptId,
        responsibleDeptName: person?.deptName,
      }),
    }),
    t('责任人'),
  ),
  {
    dataKey: 'replyDate',
    value: Date.now(),
    // The form holds the deadline in milliseconds, while the row counts in days. With `min` at 0,
    // the earliest choice is today; a count of 3 stores the time of the day three days ahead.
    render: (field, change) => (
      <DayOffsetStepperRow
        title={t('回复期限')}
        min={0}
        date={field.value as number}
        selectCallback={(date) => change(date.getTime())}
      />
    ),
    // The deadline goes out as the number of milliseconds, unlike the date fields that are sent as
    // text.
    convert: (replyDate) => ({ replyDate }),
  },
  notifiedField(),
];

/** The page on which a user requests that somebody deals with a node. */
export function NodeSupervisionPage({ navigation, route }: StepPageProps<NodeParams>) {
  return (
    <StepPage<PlanNode>
      navigation={navigation}
      route={route}
      title={t('督办检查')}
      load={() => loadNode(route.params)}
      head={headOf}
      refuse={refuse}
      fields={(_form, node) => fields(node)}
      buttons={() => [{ text: t('提交'), tone: 'main' }]}
      send={async (values, { id, planId = '' }, submitKey) => {
        // Sends the converted values unchanged as `props`, so the keys that the fields produce are
        // the keys of the request.
        await superviseNode({ projectId: storage.loadProject(), planId, id, props: values, submitKey });
        publishChange(route.params.callback);
        return true;
      }}
    />
  );
}

/**
 * The details of the request, shown beside the reply form. The deadline appears here and in the
 * head of the page.
 */
const SupervisionInfo = ({ detail }: { detail: PlanSupervision }) => (
  <InfoRows
    rows={[
      { leftTitle: t('标段:'), content: detail.segmentName },
      { leftTitle: t('检查单位:'), content: detail.inspectionCompanyName },
      { leftTitle: t('责任单位:'), content: detail.responsibleDeptName },
      { leftTitle: t('责任人:'), content: detail.responsibleUserName },
      { leftTitle: t('回复期限:'), content: getShowTime(detail.replyDate) },
      { leftTitle: t('抄送人:'), content: namesOf(detail) },
    ]}
  />
);

/** The page for the reply to that request. */
export function NodeSupervisionReplyPage({
  navigation,
  route,
}: StepPageProps<{ item: PlanSupervision; callback?: () => void }>) {
  const { item, callback } = route.params;
  // `load` hands back the record from the route without asking the server. The reply is therefore
  // written against the data that the calling page had.
  return (
    <StepPage<PlanSupervision>
      navigation={navigation}
      route={route}
      title={t('督办回复')}
      load={async () => item}
      head={({ description, images, planTaskInfo, replyDate }) => [
        { title: planTaskInfo?.name, text: description, files: images, videos: item.videos, deadline: replyDate },
      ]}
      refuse={refuse}
      fields={() => [
        needed(photos(), t('现场照片')),
        videos(),
        text('replyDescription', {
          title: '进度整改措施描述',
          placeholder: '进度整改措施描述(必填项)...',
          maxLength: 255,
          missing: '进度整改措施描述',
        }),
      ]}
      Details={SupervisionInfo}
      detailsTitle={t('督办详情')}
      buttons={() => [{ text: t('提交'), tone: 'main' }]}
      send={async (props: Values, { id, planTaskInfo }, submitKey) => {
        // The plan is known just through the task of the request. If that is absent, an empty
        // string is sent.
        const planId = planTaskInfo?.planId ?? '';
        await replyToSupervision({ projectId: storage.loadProject(), planId, id, props, submitKey });
        publishChange(callback);
        return true;
      }}
    />
  );
}
