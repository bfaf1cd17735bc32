/*
 * Shows the entry records in three frames: a stand-alone page, a tab of a home page beside the
 * models, and a search page. They share one record list, which gets either the state of the
 * selected tab or the search words. Buttons open further pages by name through storage.pushNext.
 * The search for records depends on the connection, while the create button and the counts on the
 * tabs depend on the rights of the user.
 */
import { useState } from 'react';
import { useDispatch } from 'react-redux';
import { DOCTYPE_MODEL, EQUIPMENT_CLASSIFY_STATES } from '#/core/constants';
import { t } from '#/core/i18n';
import { findViewByKey } from '#/core/lookup';
import { type Navigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { ModelUpdateNoticeBar } from '#/preview/ModelUpdateNoticeBar';
import { AboveBar, CreateBar, ModulePage, type ModuleTab } from '#/records';
import { rememberSearch } from '#/records/search/actions';
import { BaseSearchPage } from '#/records/search/BaseSearchPage';
import { SEARCH_TYPE_EQUIPMENT } from '#/records/search/searchTypes';
import { predicates } from '#/rights/predicates';
import { equipmentListNum } from '#/services/materials/entryRecords';
import { worksOffline } from '#/transport/network/connection';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { Page } from '#/widgets/Page';
import { EquipmentRecordList } from './EquipmentRecordList';

export { EquipmentRecordCell } from './EquipmentRecordCell';

interface Props {
  navigation: Navigator;
}

/**
 * Matched by position with EQUIPMENT_CLASSIFY_STATES, so a change to the order there must be
 * repeated here. A state without a title at its index falls back to an empty text.
 */
const titles = ['全部', '待提交', '合格', '不合格'];

/**
 * Reads the project at each call, so counts that are loaded after a switch of projects belong to
 * the new one.
 */
const loadCounts = () => equipmentListNum(storage.loadProject());

/** The entry records, with a tab for each state. */
export function EquipmentRecordTabsView() {
  // The initializer runs once per mount, so StateTabs gets the same array on each render. The
  // titles are translated here and not when the module loads.
  const [tabs] = useState(() =>
    EQUIPMENT_CLASSIFY_STATES.map((state, index) => ({ state, title: t(titles[index] ?? '') })),
  );
  return (
    <>
      <ModelUpdateNoticeBar />
      <StateTabs
        tabs={tabs}
        loadCounts={predicates.isEquipmentBrowser() ? loadCounts : undefined}
        renderList={({ state }, pane) => <EquipmentRecordList qcState={state} {...pane} />}
      />
    </>
  );
}

const Search = ({ onPress }: { onPress: () => void }) => (
  <BarItems.RightBarItem imageSource={loadIcon('icon_main_search')} label={t('搜索')} onPress={onPress} />
);

/** Not available offline, because the server does the search. */
const RecordSearch = ({ navigation }: Props) =>
  !worksOffline() && <Search onPress={() => storage.pushNext(navigation, 'EquipmentSearchPage')} />;

/**
 * Returns the handler for the press, so the version of the model is read when the button is
 * pressed and not when the tab is drawn.
 */
const searchModels = (navigation: Navigator) => () =>
  storage.pushNext(navigation, 'BimSearchPage', {
    dataType: '模型文件',
    pageType: 'PAGE_TYPE_EQUIPMENT_MODEL',
    modelVersionId: storage.getModelLatestVersionId(),
  });

/**
 * Passes no params, so the detail page opens without a record to start from.
 */
const create = (navigation: Navigator) => () => storage.pushNext(navigation, 'EquipmentDetailPage');

export const EquipmentRecordListPage = ({ navigation }: Props) => (
  <Page navigation={navigation} title={t('材设清单')} right={<RecordSearch navigation={navigation} />} column="full">
    <AboveBar bar={predicates.isEquipmentCreate() && <CreateBar onPress={create(navigation)} />}>
      <EquipmentRecordTabsView />
    </AboveBar>
  </Page>
);

/** The project's models, in which the records are marked. */
const modelTab = (navigation: Navigator): ModuleTab[] => {
  // The file list is looked up by key instead of being imported. If it is not found, or if the
  // tenant has models switched off, the empty array leaves the home page with the tab of the
  // records alone.
  const Files = findViewByKey('RelevantFileListView');
  if (!Files || !TenantCustomConfig.commonCustomConfig().model.enable) return [];
  return [
    {
      title: t('模型'),
      icon: 'icon_tab_model',
      // This search looks for models and, unlike RecordSearch, stays visible offline.
      renderRight: () => <Search onPress={searchModels(navigation)} />,
      renderContent: () => (
        <Files
          navigation={navigation}
          docType={DOCTYPE_MODEL}
          previewPage="RelevantModlePage"
          relevantData={{ pageType: 'PAGE_TYPE_EQUIPMENT_MODEL' }}
        />
      ),
    },
  ];
};

/** The entry records, and the models in which they are marked. */
export const EquipmentRecordHomePage = ({ navigation }: Props) => (
  <ModulePage
    navigation={navigation}
    tabs={[
      {
        title: t('材设清单'),
        icon: 'icon_tab_quality_list',
        renderRight: () => <RecordSearch navigation={navigation} />,
        renderContent: () => <EquipmentRecordTabsView />,
      },
      ...modelTab(navigation),
    ]}
    onCreate={predicates.isEquipmentCreate() ? create(navigation) : undefined}
  />
);

/**
 * The same search type goes to the page and to the action that remembers the words, so both refer
 * to one kind of search. Spreading the props also hands over the route with its optional keywords.
 */
export function EquipmentSearchPage(props: Props & { route: { params?: { keywords?: string } } }) {
  const dispatch = useDispatch();
  return (
    <BaseSearchPage
      {...props}
      type={SEARCH_TYPE_EQUIPMENT}
      placeholder={t('请输入构件名称/材设名称')}
      search={(words) => dispatch(rememberSearch(words, SEARCH_TYPE_EQUIPMENT))}
      renderContent={(words) => <EquipmentRecordList keywords={words} />}
    />
  );
}
