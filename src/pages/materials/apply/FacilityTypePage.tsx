import { ItemRow } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { getFacilityTypes } from '#/services/materials';
import { serverMessage } from '#/transport/request';
import { FailedView } from '#/widgets/lists/FailedView';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { useRecord } from '#/widgets/lists/useRecord';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Page } from '#/widgets/Page';
import type { PickedCategory } from './FacilityAddPage';
import { FacilityCategoryListView } from './FacilityCategoryListView';

/** The uppermost categories as tabs, each with those right below it. */
async function loadTabs() {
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
  route: { key: string; params?: { callback?: (category: PickedCategory) => void } };
}

/** Picks the category to which a new material or device belongs. */
export default function FacilityTypePage({ navigation, route }: Props) {
  const { record: tabs, error, retry } = useRecord({ load: loadTabs, query: null });
  const choose = (category: PickedCategory) => {
    route.params?.callback?.(category);
    storage.goBack(navigation, route.key);
  };
  return (
    <Page navigation={navigation} title={t('材设类型')}>
      {tabs?.length ? (
        <StateTabs
          tabs={tabs}
          renderList={({ categories }) => (
            <FacilityCategoryListView
              dataList={categories}
              renderItem={(category) => <ItemRow name={category.name} onPress={() => choose(category)} />}
            />
          )}
        />
      ) : error ? (
        <FailedView error={error} reason={serverMessage(error, '')} onRetry={retry} />
      ) : tabs ? (
        <NoDataView text={t('暂无数据')} />
      ) : (
        <LoadingView />
      )}
    </Page>
  );
}
