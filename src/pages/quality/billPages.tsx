import { BillDetailPage, BillDetailView, type BillPageProps } from '#/bills/detail';
import { BillFollowUpPage, type FollowUpPageProps } from '#/bills/followUp';
import { BillListItem, type BillListItemProps } from '#/bills/list';
import { BillSearchPage, type SearchPageProps } from '#/bills/pages';
import { t } from '#/core/i18n';
import { SEARCH_TYPE_QUALITY } from '#/records/search/searchTypes';
import type { BillDetail } from '#/services/bills';
import { WaterMarkManager } from '#/services/photoWatermark';
import { qualityRows } from './detail/qualityRows';
import { quality } from './settings/quality';

const { getQualityWatermarkSettingByType: watermarkOf } = WaterMarkManager;

/** The card of a bill, which messages and to-dos show, too. */
export const QualityListItem = (props: BillListItemProps) => <BillListItem {...props} feature={quality} />;

const QualityDetailInfoView = ({ detail }: { detail: BillDetail }) => (
  <BillDetailView feature={quality} detail={detail} rows={qualityRows(detail.inspectionInfo)} />
);

export const QualityDetailPage = (props: BillPageProps) => (
  <BillDetailPage {...props} feature={quality} rowsOf={qualityRows} />
);

export const NewReviewPage = (props: FollowUpPageProps) => (
  <BillFollowUpPage {...props} feature={quality} DetailView={QualityDetailInfoView} watermarkOf={watermarkOf} />
);

export const QualitySearchPage = (props: SearchPageProps) => (
  <BillSearchPage {...props} feature={quality} type={SEARCH_TYPE_QUALITY} placeholder={t('请输入构件名称/质检项')} />
);
