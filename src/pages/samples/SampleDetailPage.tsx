/*
 * Loads one sample by project and id and shows its facts, its evaluations and the user's next
 * action. Colour, band, actions and content wait for the record, while the frame with its title,
 * back button and error handling is there from the start. The record is loaded again when a sample
 * was evaluated or a bill has followed from one.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { space } from '#/core/tokens';
import { AttachmentsView } from '#/forms/media/AttachmentsView';
import { DetailFrame, InfoHeading, InfoRows, StateBand, useReloadIfOutdated } from '#/records';
import { FOLLOWED } from '#/services/bills/notices';
import { getSampleProjectDetail, type SampleDetail } from '#/services/samples';
import { useRecord } from '#/widgets/lists/useRecord';
import { SampleEvaluationView } from './SampleEvaluationView';
import { sampleActions } from './sampleActions';
import { SAMPLES_CHANGED, samplesChanged, stateOf } from './states';

interface Props {
  navigation: Navigator;
  /**
   * The ids sit one level deeper than `state`. The sample list sends the state that its card
   * showed; the page after an evaluation opens the details without one.
   */
  route: { key: string; params: { params: { projectId: Id; id: Id }; state?: string } };
}

/** The details of a sample, with the documents that specify it. */
export const SampleFacts = ({ detail: { acceptanceInfo: sample } }: { detail: SampleDetail }) => (
  <>
    <InfoHeading text={t('基本信息')} />
    <InfoRows
      rows={[
        { leftTitle: t('样板名称:'), content: sample.name, strong: true },
        { leftTitle: t('样板类型:'), content: sample.sampleTypeName },
        { leftTitle: t('位置:'), content: sample.position },
        { leftTitle: t('实施单位:'), content: sample.constructionCompanyName },
      ]}
    />
    <AttachmentsView title={t('验收方案')} files={sample.solutionFiles ?? []} style={styles.papers} />
  </>
);

/**
 * A missing list is treated as an empty one. The page leaves this view out altogether when there
 * are no evaluations, so no empty list is announced.
 */
export const SampleEvaluations = ({ detail: { evaluationInfos = [] } }: { detail: SampleDetail }) => (
  <View role="list" aria-label={t('处理记录')}>
    {evaluationInfos.map((evaluation) => (
      <SampleEvaluationView key={evaluation.id} evaluation={evaluation} />
    ))}
  </View>
);

/** A sample with all its evaluations, and the next one if it is the user's turn. */
export default function SampleDetailPage({ navigation, route }: Props) {
  const { projectId, id } = route.params.params;
  const { record, error, retry } = useRecord({
    load: getSampleProjectDetail,
    query: { projectId, id },
    reloadOn: [SAMPLES_CHANGED, FOLLOWED],
  });
  // Takes the state that the caller showed, the one just loaded and the load error.
  // `samplesChanged` is handed over because it reaches the to-do list as well as the sample lists.
  useReloadIfOutdated(route.params.state, record?.acceptanceInfo.state, error, samplesChanged);
  // Before the record arrives, `stateOf` gets undefined and answers with an empty name and the
  // draft colours, so this line needs no check of its own.
  const { name, colours } = stateOf(record?.acceptanceInfo.state);
  return (
    <DetailFrame
      title={t('样板详情')}
      headerColor={record && colours.text}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
      actions={record && sampleActions(navigation, record.acceptanceInfo, projectId)}
      band={record && <StateBand text={t(name)} tint={colours.text} />}
      aside={!!record?.evaluationInfos?.length && <SampleEvaluations detail={record} />}
    >
      {record && <SampleFacts detail={record} />}
    </DetailFrame>
  );
}

const styles = StyleSheet.create({ papers: { paddingHorizontal: space.row, paddingTop: 6 } });
