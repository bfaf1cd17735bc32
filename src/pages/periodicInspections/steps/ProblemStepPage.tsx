/*
 * Shows the form that answers one state of a problem and sends the result. The state in the route
 * picks an entry of stepForms, which supplies the fields, buttons and service call, while StepPage
 * runs the form. loadProblem adds the rejection of the preceding problem, and headOf turns both
 * into the entries above the form. After a successful submission inspectionsChanged announces the
 * change.
 */
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { MediaFile } from '#/media/files/mediaFile';
import { attachFiles } from '#/media/files/sendFiles';
import { type HeadEntry, roundAfter, StepPage, type StepPageProps } from '#/records';
import {
  getSeasonInspectionQuestionDetail,
  type QuestionProcedure,
  type SeasonInspectionQuestion,
} from '#/services/periodicInspections';
import { Toast } from '#/widgets/overlay/Toast';
import { INSPECTIONS_CHANGED, inspectionsChanged } from '../kinds';
import { dayOf, Finding, Procedures, roleOf } from '../ProblemHistory';
import { type StepParams, stateOf, waitsAt } from '../problemSteps';
import { stepForms } from './stepForms';

interface Opened extends SeasonInspectionQuestion {
  /** Why the previous problem was sent back. */
  rejection?: QuestionProcedure;
}

const loadProblem = async (place: StepParams['params'], isMonth: boolean): Promise<Opened> => {
  const problem = await getSeasonInspectionQuestionDetail(place, isMonth);
  const { parentId } = problem;
  if (!parentId) return problem;
  // The preceding problem is only extra information. If it can't be loaded, the error is logged
  // and the form opens without the rejection, whereas a failure of the first request is passed on
  // to the caller.
  try {
    const before = await getSeasonInspectionQuestionDetail({ ...place, questionId: parentId }, isMonth);
    return { ...problem, rejection: before.questionProcedures?.findLast(({ billType }) => billType === 'Examine') };
  } catch (error) {
    logError('the problem before', error);
    return problem;
  }
};

/** The entries above the form: the finding, its rejection, its rectification and the last reply. */
const headOf = (problem: Opened): HeadEntry[] => {
  const { description: text, files, videos, leafQuestionType, rectificationDate } = problem;
  const { questionProcedures: procedures = [] } = problem;
  const mended = procedures.findLast(({ billType }) => billType === 'Rectification');
  // The Set drops repeats by identity. If the only procedure is a rectification, it is both mended
  // and the last one, yet it appears once; absent answers shrink to a single undefined, which
  // flatMap removes.
  const answers = new Set([problem.rejection, mended, procedures.at(-1)]);
  return [
    { text, files, videos, place: leafQuestionType?.name, deadline: dayOf(rectificationDate) },
    ...[...answers].flatMap((answer) =>
      answer
        ? {
            title: `${t(roleOf(answer))} ${answer.creatorName ?? ''}`,
            text: answer.description,
            files: answer.files,
            videos: answer.videos,
          }
        : [],
    ),
  ];
};

const Details = ({ detail }: { detail: SeasonInspectionQuestion }) => (
  <>
    <Finding problem={detail} />
    <Procedures problem={detail} />
  </>
);

/** The form for the next step of a problem, from its rectification to the final examination. */
export default function ProblemStepPage({ navigation, route }: StepPageProps<StepParams>) {
  // This is the state for which the form was opened. When the loaded problem no longer waits
  // there, obsoleteState returns the name of its present state.
  const { params: place, isMonth, state } = route.params;
  const form = stepForms[state];
  // Some states have no form, for example that of a rejected problem.
  if (!form) return null;
  return (
    <StepPage<Opened>
      navigation={navigation}
      route={route}
      title={t(form.title)}
      load={() => loadProblem(place, isMonth)}
      reloadOn={[INSPECTIONS_CHANGED]}
      obsoleteState={(problem) => (waitsAt(state, problem) ? undefined : t(stateOf(problem.state).name))}
      roundOf={({ questionProcedures }) => roundAfter(questionProcedures)}
      head={headOf}
      fields={() => form.fields(isMonth)}
      check={form.check}
      buttons={form.buttons}
      Details={Details}
      send={async (values, _problem, submitKey) => {
        Toast.loading(t('提交中...'), 0);
        // The uploads must finish before the body is built, because it carries the results of
        // attachFiles in place of the chosen files.
        const [files, videos] = await Promise.all(
          [values.files, values.videos].map((list) => attachFiles(list as MediaFile[])),
        );
        // Later entries win, so values from form.body replace fields of the same name, and files
        // and videos come last to replace the lists of the form.
        const props = { ...values, ...form.body?.(), files, videos };
        await form.send({ ...place, props }, isMonth, submitKey);
        Toast.hide();
        inspectionsChanged();
        return true;
      }}
    />
  );
}
