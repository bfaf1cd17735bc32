/*
 * Draws the shared card of a bill with the settings of the quality feature.
 */
import { BillListItem, type BillListItemProps } from '#/pages/common/bills/list';
import { quality } from '../settings/quality';

export default function QualityListItem(props: BillListItemProps) {
  return <BillListItem {...props} feature={quality} />;
}
