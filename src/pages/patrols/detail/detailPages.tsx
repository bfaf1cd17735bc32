/*
 * Provides the detail pages of the patrol kinds, which share one component and differ only in the
 * kind they assume. The route names the record, a hook loads it, and the colour, the buttons and
 * the content are derived from the loaded bill. Until it has arrived these stay empty, and only
 * the frame with the title is filled. The buttons lead to deletion or to the form for the next
 * step, unless the record has waiting actions, which then take their place.
 */
import { useState } from 'react';
import { headOf } from '#/bills/headOf';
import { TYPE_NEW_NAME, TYPE_PROJECT_INSPECTION, toQcStateShow, toQcStateShowColor } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { DetailFrame, deleteAction, RecordHead, StateBand, WaitingNotice, waitingActions } from '#/records';
import { patrolKind, patrolKinds } from '#/records/menuLists/patrolKinds';
import { mayRectify, mayReview } from '#/records/menuLists/patrolRights';
import { usePatrolRemoval } from '#/records/menuLists/usePatrolRemoval';
import { hasPatrolInspectionDeleteAuthority } from '#/rights/predicates/companyPatrol';
import type { BillDetail } from '#/services/bills';
import { PATROL, type PatrolInfo } from '#/services/patrols';
import { NoDataView } from '#/widgets/NoDataView';
import { PatrolFacts, PatrolHistory } from './PatrolDetailView';
import { type PatrolTarget, usePatrol } from './usePatrol';

interface Props {
  navigation: Navigator;
  /**
   * The target may come as item or as params. If both are given, item is used as a whole and
   * nothing is merged from params.
   */
  route: { key: string; params?: { params?: PatrolTarget; item?: PatrolTarget } };
}

/** The next step that the user has to take. */
const nextStep = (bill: PatrolInfo) => {
  // Rectifying is checked first, so it wins if the user may do both. The view is the name that the
  // form page receives as formViewType.
  if (mayRectify(bill)) return { text: t(TYPE_NEW_NAME[0]), view: 'PatrolInspectionRectifyView', title: t('整改回复') };
  if (mayReview(bill)) return { text: t(TYPE_NEW_NAME[1]), view: 'PatrolInspectionReviewView', title: t('问题复查') };
  return undefined;
};

function PatrolDetailPage({ navigation, route, inspectionType: usual }: Props & { inspectionType: string }) {
  const { item, params } = route.params ?? {};
  // The kind named by the target goes before the kind of the page, which only fills the gap.
  const { id, inspectionType = usual } = item ?? params ?? {};
  // The hooks run even without an id, because React needs the same hooks in the same order at each
  // render. The return for a missing id must therefore stay below them.
  const { detail, ...loaded } = usePatrol({ id, inspectionType });
  const remove = usePatrolRemoval();
  // Set once the record has been removed. It suppresses the loading error that the page could
  // otherwise show for the missing record while it is closing.
  const [isGone, setIsGone] = useState(false);
  const title = t('{{name}}详情', { name: patrolKind(usual)?.name ?? '' });
  const goBack = () => storage.goBack(navigation, route.key);
  if (id === undefined) {
    return (
      <DetailFrame title={title} onBack={goBack}>
        <NoDataView text="Not Support!!" />
      </DetailFrame>
    );
  }

  // Undefined while loading, and so are the colour, the step and the waiting actions below, which
  // leaves the list of buttons empty.
  const bill = detail?.inspectionInfo;
  const tint = bill && toQcStateShowColor(bill.qcState, AppTheme.primaryColor);
  const step = bill && nextStep(bill);
  const openStep = () =>
    step &&
    storage.pushNext(navigation, 'PatrolInspectionFormPage', {
      formViewType: step.view,
      title: step.title,
      params: { id, inspectionType },
    });
  // The flag is set before leaving, so that it already holds if the page renders again on its way
  // out. Deletion and the waiting actions both end here.
  const onGone = () => {
    setIsGone(true);
    goBack();
  };
  // Any result other than null or undefined replaces both the delete button and the next step.
  const waiting = bill && waitingActions(PATROL, bill.id ?? id, onGone);
  // The right depends on the kind in the record itself and on its creator. The kind of the page is
  // used only if the record names none.
  const canDelete = bill && hasPatrolInspectionDeleteAuthority(bill.inspectionType ?? usual, bill.creatorId);
  return (
    <DetailFrame
      title={title}
      headerColor={tint}
      onBack={goBack}
      {...loaded}
      error={isGone ? undefined : loaded.error}
      band={bill && tint && <StateBand text={t(toQcStateShow(bill.qcState))} tint={tint} />}
      aside={detail && <PatrolHistory detail={detail} />}
      actions={
        waiting ?? [
          ...(canDelete
            ? [deleteAction(() => void remove(bill.inspectionType ?? inspectionType, id, onGone, bill.description))]
            : []),
          ...(step ? [{ text: step.text, tone: 'main' as const, onPress: openStep }] : []),
        ]
      }
    >
      {detail && (
        <>
          <WaitingNotice dataType={PATROL} id={detail.inspectionInfo.id ?? id} />
          <RecordHead entries={headOf(detail as BillDetail).slice(0, 1)} />
          <PatrolFacts detail={detail} />
        </>
      )}
    </DetailFrame>
  );
}

/**
 * Makes a page for the first kind that the predicate accepts. If there is none, the code is empty
 * and the title has no kind name. Call it once per page at module level, as below: a call during
 * rendering would create a new component type each time, and React would discard the state of the
 * page.
 */
const detailPage = (isKind: (code: string) => boolean) => {
  const { code = '' } = patrolKinds.find((kind) => isKind(kind.code)) ?? {};
  return (props: Props) => <PatrolDetailPage {...props} inspectionType={code} />;
};

const { isQuality, isSafety, isEnvironment, isOthers } = TYPE_PROJECT_INSPECTION;

export const PatrolInspectionQualityDetailPage = detailPage(isQuality);
export const PatrolInspectionSafetyDetailPage = detailPage(isSafety);
export const PatrolInspectionEnvironmentDetailPage = detailPage(isEnvironment);
export const PatrolInspectionOtherDetailPage = detailPage(isOthers);

/** Shown for records without a known kind. */
export const PatrolInspectionDetailPage = ({ navigation, route }: Props) => (
  <DetailFrame title={t('详情')} onBack={() => storage.goBack(navigation, route.key)}>
    <NoDataView text="Not Support!!" />
  </DetailFrame>
);
