/*
 * Lets the user choose a category for a new dictionary entry. All categories are loaded in one
 * request and arranged as one tab for each named top-level category, holding its direct children.
 * The list view gets these children as plain entries without a category list, so they can be
 * searched but not opened further. The choice goes to the opener's callback, and the page closes.
 */
import { ItemRow } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { getFacilityTypes } from '#/services/materials';
import { PendingView } from '#/transport/network/PendingView';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { useRecord } from '#/widgets/lists/useRecord';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import type { PickedCategory } from './FacilityAddPage';
import { FacilityCategoryListView } from './FacilityCategoryListView';

/** The top-level categories as tabs, each with its direct subcategories. */
async function loadTabs() {
  // Both levels are derived from this one list. A top-level '设备类型' with id 1 and a child 'X' with
  // id 4 and parent 1 give a tab with the state '1' that contains `{ id: 4, name: 'X',
  // grandParent: '设备类型' }`. Deeper levels are not offered.
  const all = await getFacilityTypes();
  return all
    .filter(({ props: { category, parentId } }) => category && !parentId)
    .map(({ id, props: { category: title = '' } }) => ({
      title,
      state: String(id),
      categories: all
        .filter(({ props }) => props.parentId && sameId(props.parentId, id))
        .map((one): PickedCategory => ({ id: one.id, name: one.props.category, grandParent: title })),
    }));
}

interface Props {
  navigation: Navigator;
  route: { key: string; params?: { chosenId?: Id; callback?: (category: PickedCategory) => void } };
}

/** Selects the category of a new material or device. */
export default function FacilityTypePage({ navigation, route }: Props) {
  const { record: tabs, error, retry } = useRecord({ load: loadTabs, query: null });
  const { chosenId, callback } = route.params ?? {};
  // The category is passed on together with its `grandParent`, which the form for a new entry
  // submits as `category`.
  const choose = (category: PickedCategory) => {
    callback?.(category);
    storage.goBack(navigation, route.key);
  };
  const content = () => {
    // Covers both loading and a failed request, which can be retried. An empty result is a loaded
    // one and gets its own message below.
    if (!tabs) return <PendingView error={error} onRetry={retry} />;
    if (!tabs.length) return <NoDataView text={t('暂无数据')} />;
    return (
      <StateTabs
        tabs={tabs}
        renderList={({ categories }) => (
          <FacilityCategoryListView
            dataList={categories}
            renderItem={(category) => (
              <ItemRow name={category.name} selected={sameId(category.id, chosenId)} onPress={() => choose(category)} />
            )}
          />
        )}
      />
    );
  };
  return (
    <Page navigation={navigation} title={t('材设类型')}>
      {content()}
    </Page>
  );
}
