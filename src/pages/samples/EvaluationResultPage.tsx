/*
 * Shows the success message of a saved evaluation and decides whether a quality bill can still be
 * created from it. The offers are built from two fixed kinds and filtered by the user's create
 * rights. They disappear once a bill is known, from the route, the loaded record or a follow-up
 * notice. A press first looks for a bill that still waits, then opens the form with the evaluation
 * attached. If the matching notice comes after a form was opened from here, the page closes;
 * otherwise it only withdraws its offers.
 */
import { useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { hasWaitingFollowUp } from '#/offline/waitingForms/hasWaitingFollowUp';
import { DoneView, type RecordAction } from '#/records';
import { useFollowUpRecord } from '#/records/useFollowUpRecord';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { getModuleAuthTargets } from '#/rights/modules';
import type { LinkedBill } from '#/services/bills/linkRequests';
import { FOLLOWED, type Notice } from '#/services/bills/notices';
import { getSaveSamplePrjectInfo } from '#/services/samples';
import { useRecord } from '#/widgets/lists/useRecord';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { openQuality, QUALITY } from './openQuality';
import {
  SAMPLES_CHANGED,
  SAMPlE_PROJECT_EVALUATION_RESPONSIBLE,
  SAMPlE_PROJECT_EVALUATION_REVIEWER,
  SAMPlE_PROJECT_EVALUATION_SELF,
  SAMPlE_PROJECT_TYPE_CONNECT_INSPECTION,
  SAMPlE_PROJECT_TYPE_CONNECT_PRACTICE,
} from './states';

interface Props {
  navigation: Navigator;
  route: {
    key: string;
    params: {
      projectId: Id;
      /** Id of the sample. */
      id: Id;
      evaluationId: Id;
      evaluationType: string;
      passed?: boolean;
      qualityInspectionInfo?: LinkedBill;
    };
  };
}

/**
 * The first text is for a passed evaluation, the second for one that was only saved. A `REVIEWER`
 * evaluation without `passed` therefore shows 样板点评验收保存成功. The self-evaluation has the same text
 * twice, so `passed` makes no difference there.
 */
const texts: Record<string, [passed: string, saved: string]> = {
  [SAMPlE_PROJECT_EVALUATION_SELF]: ['施工自评提交成功', '施工自评提交成功'],
  [SAMPlE_PROJECT_EVALUATION_REVIEWER]: ['样板点评通过', '样板点评验收保存成功'],
  [SAMPlE_PROJECT_EVALUATION_RESPONSIBLE]: ['样板最终验收合格', '样板最终验收保存成功'],
};

/**
 * `type` is stored with the evaluation on the new bill, while `form.qualityType.code` is what the
 * right is checked with. They are spelled differently, `INSPECTION` and `inspection`, and cannot
 * replace each other.
 */
const problem = {
  type: SAMPlE_PROJECT_TYPE_CONNECT_INSPECTION,
  text: '+ 质量整改',
  form: { qualityType: { name: '问题整改', code: 'inspection' }, qualityTitle: '新建质检问题', showIssueNote: true },
};
const practice = {
  type: SAMPlE_PROJECT_TYPE_CONNECT_PRACTICE,
  text: '+ 优秀做法',
  form: { qualityType: { name: '优秀做法', code: 'practice' }, qualityTitle: '新建优秀做法', showIssueNote: false },
};

/** Confirms that an evaluation was saved, and offers to create one quality bill from it. */
export default function EvaluationResultPage({ navigation, route }: Props) {
  const { projectId, id, evaluationId, evaluationType, passed, qualityInspectionInfo } = route.params;
  // The user may have opened the sample from here, and linked a bill there.
  const { record } = useRecord({
    load: getSaveSamplePrjectInfo,
    query: { projectId, id, evaluationId },
    reloadOn: [SAMPLES_CHANGED, FOLLOWED],
  });
  const close = () => storage.goBack(navigation, route.key);
  const isOwn = ({ evaluation }: Notice) => sameId(evaluation?.evaluationId, evaluationId);
  // A ref, because the notice handler needs the value of that moment and a change needs no new
  // render.
  const isBegun = useRef(false);
  const [isOver, setOver] = useState(false);
  // Another page for the same evaluation may still be open below. It must not offer a second bill.
  useFollowUpRecord(isOwn, () => (isBegun.current ? close() : setOver(true)));
  const open = async ({ type, form }: typeof problem) => {
    // This must come before `isBegun` is set: after a refused press, a later notice should only
    // withdraw the offers and not close the page.
    if (await hasWaitingFollowUp(isOwn)) return Toast.info(t('已经存在为同步单据，不支持重复操作，请处理后重试'));
    isBegun.current = true;
    // The translated title has to follow the spread, or the raw one from `form` would replace it.
    openQuality(navigation, 'NewPage', {
      ...form,
      qualityTitle: t(form.qualityTitle),
      evaluation: { projectId, sampleId: id, evaluationId, qualityType: type },
    });
  };
  const begin = (kind: typeof problem): RecordAction => ({ text: t(kind.text), onPress: () => void open(kind) });
  // Do not offer forms for bills that the user may not create.
  const { record: rights } = useRecord({ load: () => getModuleAuthTargets(projectId, QUALITY), query: projectId });
  // Nothing is offered until `rights` has arrived. Its content is not read here; the right is
  // asked for by code.
  const followUps = [problem, practice].filter(
    ({ form }) => rights && AuthorityUtil.isQualityCreateAuthority(form.qualityType.code),
  );
  // The loaded record comes first; the bill from the route fills in until then.
  const bill = record?.qualityInspectionInfo ?? qualityInspectionInfo;
  // A self-evaluation counts as having a bill, so it gets no offers.
  const hasBill = evaluationType === SAMPlE_PROJECT_EVALUATION_SELF || !!bill || isOver;
  const [done = '', saved = ''] = texts[evaluationType] ?? [];
  return (
    <Page navigation={navigation} title={t('操作成功')} isWhite>
      <DoneView
        text={t(passed ? done : saved)}
        links={[
          ...(hasBill ? [] : followUps.map(begin)),
          {
            text: t('查看详情'),
            // The detail page reads its ids from `route.params.params`, hence the nested object.
            onPress: () => storage.pushNext(navigation, 'SampleProjectDetailPage', { params: { id, projectId } }),
          },
        ]}
        onDone={close}
      />
    </Page>
  );
}
