/*
 * Ties the shared card, detail, follow-up and search pages to the safety feature. Wherever a
 * component spreads its props, they come first, so a caller cannot replace the feature set here.
 */
import { BillDetailPage, BillDetailView, type BillPageProps } from '#/bills/detail';
import { BillFollowUpPage, type FollowUpPageProps } from '#/bills/followUp';
import { BillListItem, type BillListItemProps } from '#/bills/list';
import { BillSearchPage, type SearchPageProps } from '#/bills/pages';
import { CREATE_TYPE_REVIEW } from '#/core/constants';
import { t } from '#/core/i18n';
import { SEARCH_TYPE_SECURITY } from '#/records/search/searchTypes';
import type { BillDetail } from '#/services/bills';
import { WaterMarkManager } from '#/services/photoWatermark';
import { safetyRows } from './detail/safetyRows';
import { safety } from './settings/safety';
import { withCurrentStandards } from './settings/standardDeadline';

/**
 * The function is taken off its object here, so it no longer runs as a method of
 * `WaterMarkManager`.
 */
const { getSafetyWatermarkSettingByType: watermarkOf } = WaterMarkManager;

/** The card of a bill, which messages and to-dos show, too. */
export const SafetyListItem = (props: BillListItemProps) => <BillListItem {...props} feature={safety} />;

/**
 * The rows come from `safetyRows`, as on the detail page, so a change there shows in both places.
 */
const SafetyDetailInfoView = ({ detail }: { detail: BillDetail }) => (
  <BillDetailView feature={safety} detail={detail} rows={safetyRows(detail.inspectionInfo)} />
);

export const SafetyDetailPage = (props: BillPageProps) => (
  <BillDetailPage {...props} feature={safety} rowsOf={safetyRows} />
);

/**
 * Wrapped once at load, so each render passes the same object.
 */
const reviewed = withCurrentStandards(safety);

/**
 * Only a review gets the wrapped feature. `createType` is read without a check, so the route must
 * have params.
 */
export const SafetyNewReviewPage = (props: FollowUpPageProps) => (
  <BillFollowUpPage
    {...props}
    feature={props.route.params.createType === CREATE_TYPE_REVIEW ? reviewed : safety}
    DetailView={SafetyDetailInfoView}
    watermarkOf={watermarkOf}
  />
);

export const SafetySearchPage = (props: SearchPageProps) => (
  <BillSearchPage
    {...props}
    feature={safety}
    type={SEARCH_TYPE_SECURITY}
    placeholder={t('地点/检查项/隐患类型/构件名称')}
  />
);
