/*
 * Lists the bills for one checked item or for a filter, and offers to create a bill about that
 * item. Both uses arrive in the same route parameter, so the filter and state are separated from
 * the item's fields before either is used. The item's name decides which use it is: without a name
 * there is no heading and no create button.
 */
import { StyleSheet } from 'react-native';
import { createBill } from '#/bills';
import { BillListView } from '#/bills/list';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import { ModelUpdateNoticeBar } from '#/preview/ModelUpdateNoticeBar';
import { AboveBar, CreateBar } from '#/records';
import type { BillFilter, BillTypeCode, HazardItem } from '#/services/bills';
import { AppText } from '#/widgets/AppText';
import { Page } from '#/widgets/Page';
import { safety } from '../settings/safety';

interface Params {
  /** The subject of the bills. A chart passes a filter and a state instead of an item. */
  lurkingPerilItem?: Partial<HazardItem> & { filter?: BillFilter; qcState?: string };
  listExtra?: { qualityType?: BillTypeCode };
  title?: string;
}

interface Props {
  navigation: Navigator;
  route: { params?: Params };
}

/** The bills about one checked item, or behind a number in a chart. */
export default function SafetyMainPage({ navigation, route }: Props) {
  const { lurkingPerilItem = {}, listExtra, title } = route.params ?? {};
  // What remains in `item` goes into a new bill as its hazard, so the list settings must not stay
  // in it.
  const { filter, qcState, ...item } = lurkingPerilItem;
  // May be undefined. The list then gets no type, whereas creating a bill falls back to
  // 'inspection'.
  const { qualityType: type } = listExtra ?? {};
  const create = () => createBill(safety, navigation, type ?? 'inspection', { lurkingPerilItems: [item] });
  // The right is checked for the same type that `create` uses. The two fallbacks must stay equal,
  // or the button would depend on the right for another type of bill.
  const mayCreate = !!item.name && safety.rights.create(type ?? 'inspection');
  return (
    <Page navigation={navigation} title={title}>
      <AboveBar bar={mayCreate && <CreateBar onPress={create} />}>
        <ModelUpdateNoticeBar />
        {!!item.name && (
          <AppText role="heading" aria-label={`${t('检查项')} ${item.name}`} style={styles.name}>
            {item.name}
          </AppText>
        )}
        <BillListView
          feature={safety}
          {...{ qcState, filter }}
          inspectionType={type}
          checkpointId={item.id}
          checkpointName={item.name}
        />
      </AboveBar>
    </Page>
  );
}

const styles = StyleSheet.create({
  name: {
    paddingHorizontal: space.row,
    paddingVertical: 10,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.white,
    color: color.text,
    fontSize: font.title,
    fontWeight: 'bold',
  },
});
