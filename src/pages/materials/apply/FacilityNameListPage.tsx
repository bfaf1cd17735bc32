/*
 * Lets the user choose an entry of the dictionary, on two tabs for materials and devices or in a
 * single list of materials. Each list loads the categories first, finds its top-level category by
 * name and then requests the entries below it. The chosen entry goes to the opener's callback, and
 * the page closes. An entry made on the add page takes the same route through `choose`, and the
 * event emitted there makes the lists reload.
 */
import { useEffect, useState } from 'react';
import { ItemRow } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { useReconnects } from '#/platform/useReconnects';
import { AboveBar, CreateBar } from '#/records';
import { predicates } from '#/rights/predicates';
import { type FacilityCategory, getFacilities, getFacilityTypes } from '#/services/materials';
import { reachesServer } from '#/transport/network/connection';
import { PendingView } from '#/transport/network/PendingView';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { useRecord } from '#/widgets/lists/useRecord';
import { NoDataView } from '#/widgets/NoDataView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { specificationOf } from '../deliveryRows';
import { categoryName, type PickedFacility, toPicked } from './application';
import { DICTIONARY_CHANGED } from './FacilityAddPage';
import { FacilityCategoryListView } from './FacilityCategoryListView';

interface Dictionary {
  categories: FacilityCategory[];
  entries: PickedFacility[];
  /** Undefined if the tenant has no such category. */
  rootId?: Id;
}

/** Loads the entries of a top-level category. With a filter key, only those whose `extData` contains that key. */
async function loadDictionary(top: string, filterKey?: string): Promise<Dictionary> {
  // Must come first, because the request for entries needs the id of the top-level category and
  // only its name is known here.
  const categories = await getFacilityTypes();
  const rootId = categories.find(({ props }) => props.category === top)?.id;
  // Without the top-level category there is nothing to ask for, so the result is an empty
  // dictionary and not an error.
  if (rootId === undefined) return { categories, entries: [] };
  // Asks for the entries of all levels below the root at once, so that opening a subcategory needs
  // no further request.
  const found = await getFacilities({
    relationFilter: {
      entityPropType: 'categoryId',
      relationEntityIds: [rootId],
      relationEntityType: 'MaterialsFacilityCategory',
      containChildren: true,
    },
  });
  // True for a category that is the parent of another one.
  const isGroup = (id?: Id) => categories.some(({ props }) => props.parentId && sameId(props.parentId, id));
  // Deleted entries are left out. With a filter key, the key must be present, even if its value is
  // empty, and the entry's category must have no subcategories. With the key 'a', an entry with `{
  // a: '' }` stays in such a category but is dropped from one that has children. The default `{}`
  // keeps `in` from failing on an entry without `extData`.
  const entries = found.filter(
    ({ deleted, extData = {}, props }) =>
      !deleted && (!filterKey || (filterKey in extData && !isGroup(props.categoryId))),
  );
  // `top` becomes the `grandParent` of every entry, whatever the depth of its own category.
  return { categories, rootId, entries: entries.map((entry) => toPicked(entry, top)) };
}

interface ListProps {
  top: string;
  filterKey?: string;
  chosenId?: Id;
  onChoose: (entry: PickedFacility) => void;
}

function FacilityNameListView({ top, filterKey, chosenId, onChoose }: ListProps) {
  // `DICTIONARY_CHANGED` comes from the add page and makes the list load again, so that a new
  // entry appears in it.
  const { record, error, retry } = useRecord({
    load: () => loadDictionary(top, filterKey),
    query: null,
    reloadOn: [DICTIONARY_CHANGED],
  });
  if (!record) return <PendingView error={error} onRetry={retry} />;
  // The categories serve twice: for browsing, and for finding the `typeName` that is added to an
  // entry when it is pressed.
  const { categories, entries, rootId } = record;
  if (!entries.length) return <NoDataView text={t('暂无数据')} />;
  return (
    <FacilityCategoryListView
      dataList={entries}
      categoryList={categories}
      categoryId={rootId}
      renderItem={(entry) => (
        <ItemRow
          name={entry.name}
          path={specificationOf(entry)}
          selected={sameId(entry.id, chosenId)}
          onPress={() => onChoose({ ...entry, typeName: categoryName(categories, entry.categoryId) })}
        />
      )}
    />
  );
}

/**
 * These texts are compared with the category names from the server, so they must match them
 * exactly. Only the tab titles are translated.
 */
const tops = ['材料类型', '设备类型'];

interface Props {
  navigation: Navigator;
  route: {
    key: string;
    params?: {
      chosenId?: Id;
      callback?: (entry: PickedFacility) => void;
      /** Shows only entries whose `extData` contains this key. */
      filterKey?: string;
      pageTitle?: string;
      hasDevice?: boolean;
    };
  };
}

/** Selects a material or device from the dictionary. Users with the right can add a new one. */
export default function FacilityNameListPage({ navigation, route }: Props) {
  const { chosenId, callback, filterKey, pageTitle = t('材料类型'), hasDevice = true } = route.params ?? {};
  const [mayAdd, setMayAdd] = useState(false);
  // Kept in state so that the tabs remain the same array from one render to the next.
  const [tabs] = useState(() => tops.map((top) => ({ title: t(top), state: top })));
  const reconnects = useReconnects();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the right can be loaded only with a network
  useEffect(() => {
    // Offline, the right is not requested. A change of `reconnects` runs the effect again.
    if (!reachesServer()) return;
    // Until the right is confirmed, `mayAdd` stays false and the bar for creating an entry is
    // hidden.
    void predicates.isEquipmentModifyType(setMayAdd, () => Toast.info(t('材设字典权限获取失败')));
  }, [reconnects]);
  // Serves the rows and also the add page, which receives it as its callback. A new entry is
  // therefore handed on like a picked one.
  const choose = (entry: PickedFacility) => {
    callback?.(entry);
    storage.goBack(navigation, route.key);
  };
  const list = (top: string) => <FacilityNameListView {...{ top, filterKey, chosenId }} onChoose={choose} />;
  // A filter key or `hasDevice: false` leaves just the list of materials, under `pageTitle`. With
  // tabs, `pageTitle` is not used.
  const hasTabs = hasDevice && !filterKey;
  return (
    <Page navigation={navigation} title={hasTabs ? t('材设名称') : pageTitle}>
      <AboveBar
        bar={
          mayAdd && <CreateBar onPress={() => storage.pushNext(navigation, 'FacilityAddPage', { callback: choose })} />
        }
      >
        {hasTabs ? <StateTabs tabs={tabs} renderList={({ state }) => list(state)} /> : list('材料类型')}
      </AboveBar>
    </Page>
  );
}
