import type { Navigator } from '#/core/session';
import { BillListPage } from '#/pages/common/bills/pages';
import type { BillFilter, BillTypeCode, HazardItem } from '#/services/bills';
import { safety } from '../settings/safety';

interface Params {
  /** What the bills are about; a chart gives a filter and a state in place of an item. */
  lurkingPerilItem?: Partial<HazardItem> & { filter?: BillFilter; qcState?: string };
  listExtra?: { qualityType?: BillTypeCode };
  title?: string;
}

interface Props {
  navigation: Navigator;
  route: { params?: Params };
}

/** The bills about one thing that is checked for hazards, or behind a number of a chart. */
export default function SafetyMainPage({ navigation, route }: Props) {
  const { lurkingPerilItem = {}, listExtra, title } = route.params ?? {};
  const { filter, qcState, ...item } = lurkingPerilItem;
  const inspectionType = listExtra?.qualityType;
  return (
    <BillListPage
      feature={safety}
      {...{ navigation, title }}
      subject={item.name}
      type={inspectionType ?? 'inspection'}
      begin={item.id ? { lurkingPerilItems: [item] } : undefined}
      query={{ qcState, filter, inspectionType, checkpointId: item.id, checkpointName: item.name }}
    />
  );
}
