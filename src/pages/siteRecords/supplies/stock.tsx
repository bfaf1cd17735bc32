/*
 * Configures listings of epidemic supplies and hands them to `ListingPage`, either as tabs or as a
 * single table. Incoming and outgoing operations share one factory and differ in request,
 * permission and the type passed to the form for new entries. The two views of the totals share
 * `getSupplies` and `keyOf`. Each listing names `SUPPLIES_CHANGED` as its reload signal. The
 * listings are built once when the module loads, but the project is read from `storage` inside
 * their load functions, so a request uses the project of that moment.
 */
import { StyleSheet, View } from 'react-native';
import { formatUnixtimestampSimple } from '#/core/constants';
import { exact } from '#/core/constants/formats';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color, font, stateTag } from '#/core/tokens';
import { RecordCard } from '#/records';
import { predicates } from '#/rights/predicates';
import {
  getAntiEpidemicSuppliesDict,
  getSupplies,
  getSuppliesInStocks,
  getSuppliesOutStocks,
  type SupplyOperation,
  type SupplyTotal,
} from '#/services/siteRecords/healthRecords';
import { AppText } from '#/widgets/AppText';
import { all, days, inTimes, oneOf, ownDays, since, upTo } from '../base/filters';
import { ListingPage, type ListingTab, listing } from '../base/listing';
import { SUPPLIES_CHANGED } from './SuppliesNewPage';

/** Today and the seven days before. For temperatures, today is one of the seven. */
const lastWeek = () => since(t('近7天'), 7);
/**
 * The choices are built inside functions, so `t` runs when the filters are asked for and not when
 * the module loads.
 */
const period = () => days(() => [since(t('今天'), 0), lastWeek(), since(t('近30天'), 30), ownDays()]);

const Figure = ({ text, tint = color.text }: { text: string | number; tint?: string }) => (
  <AppText style={[styles.figure, { color: tint }]}>{text}</AppText>
);

/**
 * The sign of `operateCount` decides the direction: -5 is shown as -5 with the labels for goods
 * handed out, 5 as +5 with those for goods received. Zero or an undefined count falls on the
 * receiving side and reads +0.
 */
const Operation = ({ record }: { record: SupplyOperation }) => {
  const { name = '', unit = '', operateCount = 0, operateDeptName = '', operateTime } = record;
  const isOut = operateCount < 0;
  return (
    <RecordCard
      title={name}
      isName
      icon="icon_facility_material"
      state={<Figure text={isOut ? operateCount : `+${operateCount}`} />}
      lines={[
        `${t('单位：')}${unit}`,
        `${isOut ? t('领用单位：') : t('入库人：')}${operateDeptName}`,
        `${isOut ? t('领用时间：') : t('入库时间：')}${formatUnixtimestampSimple(operateTime)}`,
      ]}
    />
  );
};

const operations = (type: string, load: typeof getSuppliesInStocks, isAllowed: () => boolean) =>
  listing<SupplyOperation>({
    load: (page, query) => load(storage.loadProject(), page, 20, inTimes(query)),
    // The first query uses the values of `lastWeek`, which is also one of the choices in `period`.
    // Change both together, or the list starts with a range that the filter does not offer.
    filters: () => ({ cells: [period()], start: lastWeek().values }),
    Card: Operation,
    reloadOn: SUPPLIES_CHANGED,
    add: { label: () => t('添加'), page: 'SuppliesNewPage', params: { tab: { type } }, isAllowed },
  });

const incoming = operations('inStock', getSuppliesInStocks, predicates.isSuppliesInStockCreate);
const outgoing = operations('outStock', getSuppliesOutStocks, predicates.isSuppliesOutStockCreate);

/**
 * The unit is part of the key, so that one name counted in two units gives two keys.
 */
const keyOf = ({ name, unit }: SupplyTotal) => `${name} ${unit}`;

const kinds = () =>
  oneOf({
    title: t('物资'),
    keys: ['supplyCode'],
    load: getAntiEpidemicSuppliesDict,
    // An undefined dictionary leaves just the entry for all goods.
    choices: (list = []) => [
      all(t('全部物资')),
      ...list.map(({ code, name = '' }) => ({ text: name, values: { supplyCode: code } })),
    ],
  });

const Total = ({ record: { name = '', unit = '', inventory = 0, consume = 0 } }: { record: SupplyTotal }) => (
  <RecordCard title={name} isName icon="icon_facility_material">
    <View style={styles.totals}>
      <View style={styles.total}>
        <Figure text={exact(Math.abs(consume))} />
        <AppText style={styles.caption}>{t('已领用 ({{unit}})', { unit })}</AppText>
      </View>
      <View style={styles.total}>
        <Figure text={exact(inventory)} tint={stateTag.waiting.text} />
        <AppText style={styles.caption}>{t('剩余 ({{unit}})', { unit })}</AppText>
      </View>
    </View>
  </RecordCard>
);

const counted = listing<SupplyTotal>({
  // `supplyCode` is taken out first, so that `inTimes` gets the rest of the query without it. The
  // page number is not passed on to the request.
  load: (_page, { supplyCode, ...query }) =>
    getSupplies(storage.loadProject(), { ...inTimes(query), supplyCode: supplyCode as string | null }),
  keyOf,
  filters: () => {
    const { cell, start } = upTo();
    return { cells: [cell, kinds()], start };
  },
  Card: Total,
  reloadOn: SUPPLIES_CHANGED,
});

/**
 * Runs on each render of the page, so the permissions are read afresh. The stocktaking tab has no
 * condition, so there is always at least one tab.
 */
const tabsOf = (): ListingTab[] => [
  ...(predicates.isSuppliesInStockBrowser() ? [{ title: t('入库'), state: 'inStock', records: incoming }] : []),
  ...(predicates.isSuppliesOutStockBrowser() ? [{ title: t('领用'), state: 'outStock', records: outgoing }] : []),
  { title: t('盘点'), state: 'stocktaking', records: counted },
];

interface Props {
  navigation: Navigator;
}

/** Protective goods: what came in, who got it, and what is left. */
export const SuppliesListPage = ({ navigation }: Props) => (
  <ListingPage navigation={navigation} title={t('防疫物资')} records={tabsOf()} />
);

const stock = listing<SupplyTotal>({
  load: () => getSupplies(storage.loadProject()),
  keyOf,
  // `consume` is subtracted with its sign, so a negative value adds to the inventory. With
  // inventory 70 and consume -30, this table shows 100 in total and -30 handed out, while `Total`
  // shows 30 handed out and 70 left.
  columns: () => [
    { title: t('物品名称'), text: ({ name }) => name },
    { title: t('单位'), text: ({ unit }) => unit },
    { title: t('库存总量'), text: ({ inventory = 0, consume = 0 }) => exact(inventory - consume) },
    {
      title: t('领用总量'),
      // The minus is written after `Math.abs`, so both signs of `consume` read the same. Zero or
      // undefined gives a plain 0.
      text: ({ consume }) => (consume ? `-${exact(Math.abs(consume))}` : 0),
      color: () => stateTag.waiting.text,
    },
  ],
  reloadOn: SUPPLIES_CHANGED,
});

export const SuppliesDetailPage = ({ navigation }: Props) => (
  <ListingPage navigation={navigation} title={t('全部防护用品')} records={stock} />
);

const styles = StyleSheet.create({
  figure: { fontSize: 22, fontWeight: 'bold' },
  totals: { flexDirection: 'row' },
  total: { flex: 1, alignItems: 'center', gap: 4 },
  caption: { color: color.textSecond, fontSize: font.body },
});
