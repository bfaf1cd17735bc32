/*
 * Builds the quality and safety kinds from one factory, so both share the same rules and differ
 * only in services, rights and page names. Dots come either from the loaders in the settings or
 * from bills still waiting on the device. When a dot's actions are asked for, waiting dots go to
 * the queue of forms, and the others are looked up by state in a table of offers. Each offer
 * checks the user's rights again before it yields an action that opens a page.
 */
import {
  DOCTYPE_MODEL,
  QC_STATE_ACCEPTED,
  QC_STATE_DELAYED,
  QC_STATE_DELAYED_UNREVIEWED,
  QC_STATE_INSPECTED,
  QC_STATE_REVIEWED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
  TYPE_NEW_NAME,
} from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import { storage } from '#/core/session';
import { checkCacheFormInfo } from '#/offline/waitingForms/checkCacheFormInfo';
import { type ActionTable, actionsIn, type Offer } from '#/records';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { isCc, isMe, isRectificationAssignment } from '#/rights/persons';
import type { PlacedBill } from '#/services/bills';
import { getBluePrintDots, getElements } from '#/services/quality';
import { getSafetyBluePrintDots, getSafetyElements } from '#/services/safety';
import { type JsonReply, requireList } from '#/transport/request';
import type { Dot, ElementKind, ShownFile } from './ElementKind';
import { waitingActions, waitingBills } from './waitingBills';

type LoadPlaced = (projectId: Id, fileId: Id) => Promise<JsonReply<PlacedBill[]> | undefined>;
type TypeRight = (type: string) => boolean;

interface BillKind extends Pick<ElementKind, 'pageTypes' | 'form' | 'history'> {
  /**
   * Besides naming the feature, the key finds cached forms, selects waiting bills by their URL
   * (`/quality/`) and forms the refresh event (`quality_refreshElements`), so a change here must
   * fit all three.
   */
  key: 'quality' | 'safety';
  onModel: LoadPlaced;
  onDrawing: LoadPlaced;
  rights: Record<'create' | 'browse' | 'rectify' | 'review', TypeRight>;
  detail: PageName;
  /** The page on which a bill is rectified or reviewed. */
  followUp: 'NewReviewPage' | 'SafetyNewReviewPage';
}

/**
 * Whatever is not destructured here, namely the page types, the form and the history page, reaches
 * the result unchanged through the rest object.
 */
const billKind = ({ key, onModel, onDrawing, rights, detail, followUp, ...kind }: BillKind): ElementKind => {
  const isWaiting = ({ inspectionId }: Dot) => !!checkCacheFormInfo(inspectionId, key);
  // An offer yields false unless three checks pass in turn: no cached form exists for the bill,
  // the user has the right for this type of bill, and the bill concerns this user. The first check
  // keeps a user from starting a second follow-up while one is still held on the device.
  const next =
    (step: 'rectify' | 'review', text: string, isForMe: (dot: Dot) => boolean): Offer<Dot> =>
    (dot) => {
      const { inspectionId: qualityCheckListId = '', inspectionType } = dot;
      const open = () => storage.pushNext(null, followUp, { qualityCheckListId, createType: step, inspectionType });
      return !isWaiting(dot) && rights[step](inspectionType ?? '') && isForMe(dot) && { text: t(text), onPress: open };
    };
  const rectify = next(
    'rectify',
    TYPE_NEW_NAME[0],
    (dot) => isMe(dot.responsibleUserId) || isRectificationAssignment(dot),
  );
  const review = next('review', TYPE_NEW_NAME[1], (dot) => isMe(dot.inspectionUserId) || isCc(dot));
  // Unlike the two steps above, this depends only on the right to browse, not on who is
  // responsible or whether a form is cached.
  const show: Offer<Dot> = ({ inspectionId, inspectionType = '' }) =>
    rights.browse(inspectionType) && {
      text: t('查看详情'),
      onPress: () => storage.pushNext(null, detail, { item: { value: { id: inspectionId, inspectionType } } }),
    };
  // The order in a row is the order of the offers. A delayed, unreviewed bill offers its inspector
  // the review first and then the details, while a finished one offers just the details.
  const table: ActionTable<Dot> = {
    [QC_STATE_UNRECTIFIED]: [rectify, show],
    [QC_STATE_DELAYED]: [rectify, show],
    [QC_STATE_UNREVIEWED]: [review, show],
    [QC_STATE_DELAYED_UNREVIEWED]: [review, show],
    [QC_STATE_INSPECTED]: [show],
    [QC_STATE_REVIEWED]: [show],
    [QC_STATE_ACCEPTED]: [show],
  };
  return {
    ...kind,
    mayCreate: rights.create,
    loadDots: async (file: ShownFile) => {
      // Every document type other than a model is loaded as a drawing.
      const load = file.docType === DOCTYPE_MODEL ? onModel : onDrawing;
      return requireList(await load(storage.loadProject(), file.fileId));
    },
    loadWaiting: (file: ShownFile) => waitingBills(key, file),
    // Waiting dots must branch off first: their state is 'staged', which has no row in the table,
    // and their id belongs to a queued form instead of a bill.
    actions: (dot) =>
      dot.isWaiting ? waitingActions(dot.inspectionId ?? '') : actionsIn(table, dot.qcState ?? '', dot),
    refreshEvents: [`${key}_refreshElements`],
  };
};

export const qualityKind = billKind({
  key: 'quality',
  pageTypes: { view: 'PAGE_TYPE_QUALITY_MODEL', create: 'PAGE_TYPE_NEW_QUALITY', edit: 'PAGE_TYPE_EDIT_QUALITY' },
  onModel: getElements,
  onDrawing: getBluePrintDots,
  rights: {
    create: AuthorityUtil.isQualityCreateAuthority,
    browse: AuthorityUtil.isQualityBrowserAuthority,
    rectify: AuthorityUtil.isQualityCreateRectifyAuthority,
    review: AuthorityUtil.isQualityCreateReviewAuthority,
  },
  form: 'NewPage',
  detail: 'QualityDetailPage',
  history: 'ModelElementHistoryList',
  followUp: 'NewReviewPage',
});

export const safetyKind = billKind({
  key: 'safety',
  pageTypes: { view: 'PAGE_TYPE_SECURITY_MODEL', create: 'PAGE_TYPE_NEW_SECURITY', edit: 'PAGE_TYPE_EDIT_SECURITY' },
  onModel: getSafetyElements,
  onDrawing: getSafetyBluePrintDots,
  rights: {
    create: AuthorityUtil.isSafetyCreateAuthority,
    browse: AuthorityUtil.isSafetyBrowserAuthority,
    rectify: AuthorityUtil.isSafetyCreateRectify,
    review: AuthorityUtil.isSafetyCreateReview,
  },
  form: 'SafetyCreatePage',
  detail: 'SafetyDetailPage',
  history: 'SafetyModelElementHistoryList',
  followUp: 'SafetyNewReviewPage',
});
