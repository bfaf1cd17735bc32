/*
 * Runs the shared follow-up page for quality bills, with the same view of the bill as the detail
 * page.
 */
import { BillFollowUpPage, type FollowUpPageProps } from '#/pages/common/bills/followUp';
import { WaterMarkManager } from '#/services/photoWatermark';
import { QualityDetailInfoView } from '../detail/QualityDetailInfoView';
import { quality } from '../settings/quality';

/**
 * Taken off its object, so this function has to work without `this`.
 */
const { getQualityWatermarkSettingByType } = WaterMarkManager;

export default function NewReviewPage(props: FollowUpPageProps) {
  return (
    <BillFollowUpPage
      {...props}
      feature={quality}
      DetailView={QualityDetailInfoView}
      watermarkOf={getQualityWatermarkSettingByType}
    />
  );
}
