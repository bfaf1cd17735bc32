/*
 * Runs the shared detail page with the quality feature and its view of a bill.
 */
import { BillDetailPage, type BillPageProps } from '#/pages/common/bills/detail';
import { quality } from '../settings/quality';
import { QualityDetailInfoView } from './QualityDetailInfoView';

export default function QualityDetailPage(props: BillPageProps) {
  return <BillDetailPage {...props} feature={quality} DetailView={QualityDetailInfoView} />;
}
