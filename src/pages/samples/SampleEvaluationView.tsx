/*
 * Draws one evaluation as an entry of the sample's history, with a row for its quality bill below
 * if it has one. The evaluation type is looked up in a table that gives the entry its label and,
 * after a pass, its tag. Pictures are picked out of the files, and videos are handed over apart
 * from them.
 */
import { StyleSheet, View } from 'react-native';
import { TYPE_CODE_QUALITY_INSPECTION, TYPE_CODE_QUALITY_PRACTICE } from '#/core/constants';
import { t } from '#/core/i18n';
import { space, stateTag } from '#/core/tokens';
import { HistoryEntry, InfoRows, StateTag } from '#/records';
import type { BillFileRecord } from '#/services/bills';
import type { LinkedBill } from '#/services/bills/linkRequests';
import type { SampleEvaluation } from '#/services/samples';
import { openQuality } from './openQuality';
import {
  SAMPlE_PROJECT_EVALUATION_RESPONSIBLE,
  SAMPlE_PROJECT_EVALUATION_REVIEWER,
  SAMPlE_PROJECT_EVALUATION_SELF,
  SAMPlE_PROJECT_TYPE_CONNECT_PRACTICE,
} from './states';

/** The name of each step, and its label once it has been passed. */
const steps: Record<string, [tag: string, passed: string]> = {
  [SAMPlE_PROJECT_EVALUATION_SELF]: ['施工自评', '已自评'],
  [SAMPlE_PROJECT_EVALUATION_REVIEWER]: ['点评验收', '点评通过'],
  [SAMPlE_PROJECT_EVALUATION_RESPONSIBLE]: ['最终验收', '验收合格'],
};

/**
 * Returns the untranslated name: `REVIEWER` gives 点评验收, and an unknown type gives an empty string.
 */
export const evaluationName = (type: string): string => steps[type]?.[0] ?? '';

/**
 * The extension decides if it is set, otherwise the text after the last dot of the name.
 * `wall.v2.JPG` without an extension is tested as `JPG` and counts as a picture, because case is
 * ignored.
 */
const isPicture = ({ extension, name = '' }: BillFileRecord): boolean =>
  /^(png|jpe?g)$/i.test(extension || (name.split('.').at(-1) ?? ''));

/** The quality bill that was created from the evaluation. A tap opens it. */
function LinkedBillRow({ qualityId, qualityType, qualityDescription }: LinkedBill) {
  // Any type other than `PRACTICE`, even a missing one, is shown and opened as an inspection.
  const isPractice = qualityType === SAMPlE_PROJECT_TYPE_CONNECT_PRACTICE;
  const inspectionType = isPractice ? TYPE_CODE_QUALITY_PRACTICE : TYPE_CODE_QUALITY_INSPECTION;
  return (
    <InfoRows
      rows={[
        {
          showType: 'link',
          leftTitle: isPractice ? t('优秀做法：') : t('质量整改单：'),
          content: qualityDescription || t('查看详情'),
          // The row is given no navigator, so it passes null, which `openQuality` accepts.
          onClick: () => openQuality(null, 'QualityDetailPage', { item: { value: { id: qualityId, inspectionType } } }),
        },
      ]}
    />
  );
}

/** An evaluation of a sample. */
export function SampleEvaluationView({ evaluation }: { evaluation: SampleEvaluation }) {
  // A bill can be present without a `qualityId`. It then gets no row, since a tap would have
  // nothing to open.
  const { id, evaluationType, passed, description, files, videos, qualityInspectionInfo: bill } = evaluation;
  // For an unknown type both texts are empty, and no tag appears even if the evaluation was
  // passed.
  const [tag = '', verdict = ''] = steps[evaluationType] ?? [];
  return (
    <>
      <HistoryEntry
        step={{
          id,
          handlerName: evaluation.creatorName,
          commitTime: evaluation.createTime,
          billType: tag,
          description,
          files: files?.filter(isPicture),
          videos,
        }}
      >
        {passed && !!verdict && (
          <View style={styles.verdict}>
            <StateTag text={t(verdict)} colours={stateTag.done} />
          </View>
        )}
      </HistoryEntry>
      {!!bill?.qualityId && <LinkedBillRow {...bill} />}
    </>
  );
}

const styles = StyleSheet.create({ verdict: { alignItems: 'flex-end', paddingHorizontal: space.row } });
