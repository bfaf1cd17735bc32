/*
 * Shows the form for one step in evaluating a sample: the self-evaluation, the review or the final
 * acceptance. The route's evaluation type selects the wording, and also whether there is a draft
 * button and a confirmation of the points to check. The page loads the sample and then the user's
 * own draft, fills the form from it, and on sending updates that draft or creates a new
 * evaluation. `StepPage` runs these parts and treats the form as obsolete if the user has no own
 * evaluation or the sample's next step is a different one.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { color, font, lineHeight, space } from '#/core/tokens';
import { type Field, markUserSet, type Problems, type Values } from '#/forms/engine';
import { gap, needed } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { isWebClient } from '#/platform/client';
import { type HeadEntry, InfoHeading, type StepButton, StepPage, type StepPageProps } from '#/records';
import { WaterMarkManager } from '#/services/photoWatermark';
import {
  getSampleProjectDetail,
  getSaveSamplePrjectInfo,
  type SampleDetail,
  type SampleEvaluation,
  updateEditSampleProjectInfo,
  updateSampleProjectInfo,
} from '#/services/samples';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/overlay/Toast';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { ListRowSwitchItem } from '#/widgets/rows/ListRowSwitchItem';
import { SampleEvaluations, SampleFacts } from './SampleDetailPage';
import { evaluationName } from './SampleEvaluationView';
import { ownEvaluation } from './sampleStep';
import {
  SAMPLES_CHANGED,
  SAMPlE_PROJECT_EVALUATION_RESPONSIBLE,
  SAMPlE_PROJECT_EVALUATION_REVIEWER,
  SAMPlE_PROJECT_EVALUATION_SELF,
  samplesChanged,
  stateOf,
} from './states';

interface Params {
  projectId: Id;
  id: Id;
  /**
   * Without a type, the page is a self-evaluation.
   */
  evaluationType?: string;
}

interface Opened extends SampleDetail {
  /** Id of the draft that was saved earlier. */
  evaluationId?: Id;
  /**
   * Missing if the user has no draft yet. The form then starts empty.
   */
  saved?: SampleEvaluation;
}

/**
 * The wording that differs between the steps, as untranslated keys. They pass through `t` where
 * they are shown.
 */
interface Texts {
  title: string;
  heading: string;
  placeholder: string;
  pass: string;
}

/**
 * Also decides which types the page accepts: for a type without an entry it renders nothing.
 */
const texts: Record<string, Texts> = {
  [SAMPlE_PROJECT_EVALUATION_SELF]: {
    title: '样板施工自评',
    heading: '样板自评',
    placeholder: '自评描述(必填项)',
    pass: '提交',
  },
  [SAMPlE_PROJECT_EVALUATION_REVIEWER]: {
    title: '样板点评验收',
    heading: '样板点评',
    placeholder: '点评意见描述(必填项)',
    pass: '点评通过',
  },
  [SAMPlE_PROJECT_EVALUATION_RESPONSIBLE]: {
    title: '样板最终验收',
    heading: '最终验收',
    placeholder: '验收意见描述(必填项)',
    pass: '验收通过',
  },
};

const MAX_TEXT = 255;
const MAX_PHOTOS = 4;

/**
 * The texts serve as React keys too, so they must be unique.
 */
const checked = [
  '实施内容全面',
  '效果满足需求',
  '材料满足封样需求',
  '样板范围内的施工资料齐全',
  '质量标准和工艺功法内容验收合格',
];

/** Confirms all points together. */
const confirmation = (): Field => ({
  dataKey: 'isConfirmed',
  render: (field, change) => (
    <RequiredStarView showStar style={styles.points}>
      <ListRowSwitchItem
        title={t('验收内容确认')}
        switchValue={!!field.value}
        bottomSeparator="indent"
        onValueChange={(isOn) => change(isOn)}
      />
      {checked.map((point) => (
        <AppText key={point} style={styles.point}>{`· ${t(point)}`}</AppText>
      ))}
    </RequiredStarView>
  ),
  // The value is used by `missing` alone. `send` removes it, so it does not reach the server.
  convert: (isConfirmed) => ({ isConfirmed }),
});

/**
 * Builds the fields that all three steps share. Empty values stand in for what a draft lacks, so
 * the same code serves a first evaluation and a continued one.
 */
const fieldsOf = ({ heading, placeholder }: Texts, saved: Partial<SampleEvaluation> = {}): Field[] => [
  {
    dataKey: 'heading',
    render: () => (
      <View style={styles.heading}>
        <InfoHeading text={t(heading)} />
      </View>
    ),
  },
  viewField('TextareaView', {
    dataKey: 'description',
    value: saved.description ?? '',
    props: { placeholder: t(placeholder), maxLength: MAX_TEXT, showStar: true },
    convert: (description) => ({ description }),
  }),
  viewField('ImagesSelectView', {
    dataKey: 'files',
    value: saved.files ?? [],
    props: {
      title: t('样板照片'),
      isTitled: true,
      maxSelectedCount: MAX_PHOTOS,
      watermarkSetting: WaterMarkManager.getQualitySampleWatermarkSetting(),
    },
    convert: (files) => ({ files }),
  }),
  viewField('VideosSelectView', {
    dataKey: 'videos',
    value: saved.videos ?? [],
    props: { title: t('样板视频'), isTitled: !isWebClient() },
    convert: (videos) => ({ videos }),
  }),
];

/**
 * A self-evaluation has no draft button. Its single button sends `passed: true`, after a question
 * that warns that it cannot be changed later.
 */
const selfButtons = (): StepButton[] => [
  {
    text: t('提交'),
    tone: 'main',
    sets: { passed: true },
    question: { title: t('是否确认提交？'), text: t('一旦提交将无法修改！'), confirm: t('提交') },
  },
];

/**
 * Both buttons send the same form and differ in `passed`. False saves a draft without a question
 * and lets `missing` accept empty fields, while true requires them and asks first.
 */
const buttons = (pass: string): StepButton[] => [
  { text: t('保存'), sets: { passed: false } },
  {
    text: t(pass),
    tone: 'main',
    sets: { passed: true },
    question: { title: t('是否确认点评通过？'), text: t('一旦确认将无法修改！'), confirm: t('确认') },
  },
];

/** Drafts may be incomplete. */
const missing = ({ passed, isConfirmed, description }: Values): Problems => ({
  isConfirmed: passed && !isConfirmed ? t('请验收内容确认！') : undefined,
  description: passed && !description ? t('请填写验收意见描述！') : undefined,
});

/** The sample, and the last verdict on it. */
const headOf = ({ acceptanceInfo: sample, evaluationInfos = [] }: SampleDetail): HeadEntry[] => {
  // Evaluations that have not passed, such as drafts, do not count as a verdict.
  const passedInfos = evaluationInfos.filter(({ passed }) => passed);
  // Newest first: times 100, 300 and none give 300, 100, none, because a missing time counts as 0.
  // `filter` has made a new array, so sorting leaves the loaded detail as it was.
  const [last] = passedInfos.sort((a, b) => (b.createTime ?? 0) - (a.createTime ?? 0));
  // Without a passed evaluation `last` is undefined. The empty object keeps the destructuring from
  // failing, and the second entry is left out below.
  const { evaluationType = '', creatorName = '', description: text, files, videos } = last ?? {};
  return [
    { text: sample.name, place: sample.position },
    ...(last ? [{ title: `${t(evaluationName(evaluationType))} ${creatorName}`, text, files, videos }] : []),
  ];
};

const Details = ({ detail }: { detail: SampleDetail }) => (
  <>
    <SampleFacts detail={detail} />
    <SampleEvaluations detail={detail} />
  </>
);

/** The form in which the builder of a sample, a reviewer or the responsible person evaluates it. */
export default function EvaluationPage({ navigation, route }: StepPageProps<Params>) {
  // The default makes a missing type a self-evaluation, so the check of `own` below concerns
  // unknown types.
  const { projectId, id, evaluationType = SAMPlE_PROJECT_EVALUATION_SELF } = route.params;
  const isSelf = evaluationType === SAMPlE_PROJECT_EVALUATION_SELF;
  const own = texts[evaluationType];
  if (!own) return null;
  const place = { projectId, id };
  // Loads in sequence, because the id of the draft is known only from the sample's detail. Both
  // the id and the draft are kept, as `send` needs the id to decide between updating and creating.
  const load = async (): Promise<Opened> => {
    const detail = await getSampleProjectDetail(place);
    // The draft may have been saved on another device after the list was loaded.
    const { evaluationId } = ownEvaluation(detail.acceptanceInfo)?.params ?? {};
    // Without an id there is nothing to fetch, so the second request is skipped.
    const saved = evaluationId ? await getSaveSamplePrjectInfo({ ...place, evaluationId }) : undefined;
    return { ...detail, evaluationId, saved };
  };
  return (
    <StepPage<Opened>
      navigation={navigation}
      route={route}
      title={t(own.title)}
      load={load}
      reloadOn={[SAMPLES_CHANGED]}
      obsoleteState={({ acceptanceInfo: sample }) =>
        ownEvaluation(sample) && sample.nextStep === evaluationType ? undefined : t(stateOf(sample.state).name)
      }
      head={headOf}
      fields={(_form, { saved }) => {
        const fields = fieldsOf(own, saved);
        // Reviewers and the responsible person first confirm the points. Values from a draft are
        // marked as set by the user, whereas the empty values of a new form are not.
        if (!isSelf) return [confirmation(), gap, ...(saved ? markUserSet(fields) : fields)];
        // The self-evaluation has no `check`, so its description is made mandatory on the field
        // itself. `missing` would not fit here, since it also demands the confirmation that this
        // form does not show.
        return fields.map((one) => (one.dataKey === 'description' ? needed(one, t('请填写自评描述！')) : one));
      }}
      check={isSelf ? undefined : missing}
      buttons={() => (isSelf ? selfButtons() : buttons(own.pass))}
      Details={Details}
      detailsTitle={t('样板详情')}
      send={async ({ isConfirmed: _isConfirmed, ...values }, { evaluationId, saved }, submitKey) => {
        Toast.loading(t('提交中...'), 0);
        // The files are sent before the evaluation, which refers to the results. If either list
        // fails, the evaluation request is not made. The results keep the order of the input, so
        // photos come first and videos second.
        const [files, videos] = await Promise.all(
          [values.files, values.videos].map((list) => sendFiles(list as MediaFile[])),
        );
        // The sent files come after `values` and so replace the lists from the form.
        const props = { ...values, files, videos, evaluationType };
        // An existing draft keeps its id. Otherwise the id comes from the response to the new
        // evaluation, and the result page gets whichever applies.
        let ownId = evaluationId;
        if (ownId) await updateEditSampleProjectInfo({ ...place, evaluationId: ownId, props }, submitKey);
        else ownId = (await updateSampleProjectInfo({ ...place, props }, submitKey)).id;
        Toast.hide();
        samplesChanged();
        // Returns the move to the result page instead of making it here, which leaves the moment
        // to `StepPage`. The page is replaced, so going back does not lead to the form that was
        // sent.
        return () =>
          storage.replaceNext(navigation, 'EvaluationResultPage', {
            ...place,
            evaluationId: ownId,
            evaluationType,
            passed: values.passed as boolean | undefined,
            qualityInspectionInfo: saved?.qualityInspectionInfo,
          });
      }}
    />
  );
}

const styles = StyleSheet.create({
  heading: { backgroundColor: color.row },
  points: { paddingBottom: 10, backgroundColor: color.row },
  point: {
    paddingHorizontal: space.row,
    paddingTop: 6,
    color: color.textSecond,
    fontSize: font.body,
    lineHeight: lineHeight(font.body),
  },
});
