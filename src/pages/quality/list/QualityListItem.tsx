import { BillListItem, type BillListItemProps } from '#/pages/common/inspectionList';
import { quality } from '../settings/quality';

export default function QualityListItem(props: BillListItemProps) {
  return <BillListItem {...props} feature={quality} />;
}
