/*
 * Shows one problem of a periodic inspection with its facts, its procedures so far and the user's
 * next actions. The page is opened from a list or by a message, and `openedWith` brings their
 * different parameters into one shape. The ids in it drive the loading, while the flags go into
 * the `view` from which the actions and the unsubmitted mark are worked out. A problem can be
 * linked to a parent or child, which opens in place of this page.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, InfoRows, StateBand, useReloadIfOutdated } from '#/records';
import { getSeasonInspectionQuestionDetail, type SeasonInspectionQuestion } from '#/services/periodicInspections';
import { useRecord } from '#/widgets/lists/useRecord';
import { INSPECTIONS_CHANGED, inspectionsChanged, kindOf } from './kinds';
import { Finding, Procedures } from './ProblemHistory';
import { problemActions } from './problemActions';
import { isNotSubmitted, isTraceCommitted, type ProblemView, stateOf } from './problemSteps';

interface Opened {
  traceId: Id;
  projectId: Id;
  questionId: Id;
  /**
   * Whether the inspection is committed. A list passes it ready-made; for a message it is derived
   * from the state of the inspection.
   */
  isCreateReviewRepair?: boolean;
  isMonth?: boolean;
  /** The state in the list from which the page was opened. */
  state?: string;
}

interface Props {
  navigation: Navigator;
  route: {
    key: string;
    /** Messages pass their values in `params`, including the state of the inspection. */
    params: Opened & { params?: { id: Id; traceId: Id; projectId: Id; state?: string; moduleCode?: string } };
  };
}

/**
 * If `params` is present, the values beside it are ignored. The state in a message belongs to the
 * inspection, so the problem's own `state` stays undefined here. A missing or different
 * `moduleCode` means a quarterly inspection.
 */
const openedWith = ({ params: linked, ...opened }: Props['route']['params']): Opened =>
  linked
    ? {
        traceId: linked.traceId,
        projectId: linked.projectId,
        questionId: linked.id,
        isCreateReviewRepair: isTraceCommitted(linked.state),
        isMonth: linked.moduleCode === 'Tellan_Monthly_Inspection_For_Mobile',
      }
    : opened;

/** The checked item, with its group. */
const checkText = ({ leafQuestionType: leaf, parentQuestionType: parent }: SeasonInspectionQuestion): string =>
  leaf ? [parent?.name, leaf.name].filter(Boolean).join(' | ') : '';

/** A problem with its history, and the next step if it is the user's. */
export default function ProblemDetailPage({ navigation, route }: Props) {
  // What remains in `place` is the three ids, which serve as the query and are reused for a linked
  // problem.
  const { isCreateReviewRepair = false, isMonth = false, state, ...place } = openedWith(route.params);
  const { record, error, retry } = useRecord({
    load: (query) => getSeasonInspectionQuestionDetail(query, isMonth),
    query: place,
    reloadOn: [INSPECTIONS_CHANGED],
  });
  useReloadIfOutdated(state, record?.state, error, inspectionsChanged);
  const view: ProblemView = { projectId: place.projectId, kind: kindOf(isMonth), isCommitted: isCreateReviewRepair };
  const { name, colours } = stateOf(record?.state);
  const stateText = [t(name), record && isNotSubmitted(record, view) && t('未提交')].filter(Boolean).join(' · ');
  // The parent is preferred if both ids are set. The title of the link row tests `parentId` too,
  // so its label and its target agree.
  const linked = record?.parentId || record?.childId;
  // Replaces the page, so that going back does not lead through each linked problem. `state` is
  // left out, because the one at hand belongs to the current problem and not to the linked one.
  const openLinked = (questionId: Id) =>
    storage.replaceNext(navigation, 'SeasonInspectionProblemDetailPage', {
      ...place,
      questionId,
      isCreateReviewRepair,
      isMonth,
    });
  return (
    <DetailFrame
      title={t('检查问题')}
      headerColor={record && colours.text}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
      actions={record && problemActions(navigation, record, view)}
      band={record && <StateBand text={stateText} tint={colours.text} />}
      aside={!!record?.questionProcedures?.length && <Procedures problem={record} />}
    >
      {record && (
        <>
          <Finding problem={record} />
          <InfoRows
            rows={[
              { leftTitle: t('责任单位类型:'), content: record.instituteName },
              { leftTitle: t('责任单位:'), content: record.responsibleCompanyName },
              { leftTitle: t('检查项:'), content: checkText(record) },
              { leftTitle: t('整改周期:'), content: record.rectificationPeriod },
              { leftTitle: `${t('确认人')}:`, content: record.confirmUserName },
              {
                showType: 'link',
                leftTitle: record.parentId ? t('原流程信息:') : t('新流程信息:'),
                content: linked && (checkText(record) || t('查看详情')),
                // The row is also passed without a linked problem. Its content is then empty and a
                // press does nothing.
                onClick: () => linked && openLinked(linked),
              },
            ]}
          />
        </>
      )}
    </DetailFrame>
  );
}
