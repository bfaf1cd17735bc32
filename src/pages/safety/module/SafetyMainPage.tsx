import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { color, font, size, space } from '#/core/tokens';
import { createBill } from '#/pages/common/bills';
import { BillListView } from '#/pages/common/bills/list';
import { ItemAction } from '#/pages/common/checkpoints';
import { ModelUpdateNoticeBar } from '#/pages/common/commonViews/ModelUpdateNoticeBar';
import type { BillFilter, BillTypeCode, HazardItem } from '#/services/bills';
import { AppText } from '#/widgets/AppText';
import { Page } from '#/widgets/Page';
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
  const { qualityType: type } = listExtra ?? {};
  const create = () => createBill(safety, navigation, type ?? 'inspection', { lurkingPerilItems: [item] });
  return (
    <Page navigation={navigation} title={title}>
      <ModelUpdateNoticeBar />
      {!!item.name && (
        <View style={styles.item}>
          <AppText role="heading" aria-label={`${t('检查项')} ${item.name}`} style={styles.name}>
            {item.name}
          </AppText>
          {safety.rights.create(type ?? 'inspection') && (
            <ItemAction icon="icon_module_create_white" label={t('新建')} onPress={create} />
          )}
        </View>
      )}
      <BillListView
        feature={safety}
        {...{ qcState, filter }}
        inspectionType={type}
        checkpointId={item.id}
        checkpointName={item.name}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  item: {
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.row,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.white,
  },
  name: { flex: 1, color: color.text, fontSize: font.title, fontWeight: 'bold' },
});
