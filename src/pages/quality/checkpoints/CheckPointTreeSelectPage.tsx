/*
 * Loads the checkpoints and leaves folding, searching and selecting to `ModuleTreeSelectView`. The
 * tree reports entries of its own, so `choose` looks up the matching node in the catalogue built
 * from the same records. That node, without its children but with its path, goes to the callback
 * before the page closes.
 */
import { useMemo } from 'react';
import { readCatalogue } from '#/choosers/checkpoints/catalogue';
import { loadCheckpoints, type PickerProps } from '#/choosers/checkpoints/picker';
import { ModuleTreeSelectView } from '#/choosers/trees/ModuleTreeSelectView';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { PendingView } from '#/transport/network/PendingView';
import { useRecords } from '#/widgets/lists/useRecords';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';

/** The same choice as on `CheckPointPage`, as a tree with groups that fold. */
export default function CheckPointTreeSelectPage({ navigation, route }: PickerProps) {
  const { selectedCheckPoint, callback, qualityType, config } = route.params ?? {};
  const list = useRecords({ load: () => loadCheckpoints(qualityType, config), query: null });
  // No rule for groups is passed here, so a top-level entry without a standard gets no special
  // treatment as it does on `CheckPointPage`.
  const catalogue = useMemo(() => readCatalogue(list.records), [list.records]);

  const choose = (chosen: readonly { id?: unknown }[], more?: boolean) => {
    // A call with `more` set is not the final choice, so the page stays open and reports nothing.
    if (more) return;
    // The map has strings as keys, so a numeric id of 5 has to be looked up as '5'. An empty
    // choice becomes 'undefined', finds no node and ends in the hint below.
    const node = catalogue.tree.listMap.get(String(chosen[0]?.id));
    if (!node) {
      Toast.info(t('请选择质检项目'));
      return;
    }
    const { children: _children, ...item } = node;
    // Here the callback is optional and the page closes even without one.
    callback?.({ ...item, fullPath: catalogue.pathOf(node) });
    storage.goBack(navigation);
  };
  // The tree gets a shallow copy of each record. Fields that it sets on an entry, such as a fold
  // state, then stay out of `list.records`, from which the catalogue is built.
  const content = () => {
    if (!list.page) return <PendingView error={list.error} onRetry={list.retry} />;
    return (
      <ModuleTreeSelectView
        navigation={navigation}
        config={{
          searchPlaceholder: t('搜索检查项名称'),
          moduleDataKey: 'openTreeDataSelectPage',
          dataList: list.records.map((record) => ({ ...record })),
          title: t('请选择检查项'),
          selectedItems: [selectedCheckPoint],
          multiple: false,
          canSelectRoot: true,
          onlyLeafCheck: true,
          idKey: 'id',
          parentIdKey: 'parentId',
          search: true,
        }}
        onItemSelected={choose}
      />
    );
  };
  return (
    <Page navigation={navigation} title={t('检查项')}>
      {content()}
    </Page>
  );
}
