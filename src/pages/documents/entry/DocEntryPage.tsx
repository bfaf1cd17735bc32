/*
 * Finds the document store of a module, loads its versions and shows the root folder of the chosen
 * one. `DocEntryPage` settles the store and the version, then `VersionFolder` loads the root
 * folder and hands it to `FolderScreen`. Until each step has its data, `EntryFrame` takes the
 * place of the content and shows loading, failure or an empty result.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { BuildingUnitPopupView } from '#/choosers/checkpoints/BuildingUnitPopupView';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';
import { getMenuInfoById } from '#/rights/modules';
import { type DocVersion, getDocsVersions } from '#/services/documents';
import { useChosen } from '#/widgets/lists/useChosen';
import { useRecords } from '#/widgets/lists/useRecords';
import { FolderScreen } from '../folder/FolderScreen';
import { EntryFrame } from './EntryFrame';
import { openRoot, storeOfModule } from './stores';

interface Given {
  menuId?: Id;
  title?: string;
  moduleCode?: string;
  item?: { baseUrl?: string; moduleCode?: string; dataList?: DocVersion[]; versionItem?: DocVersion };
}

/**
 * `menuId` can also come as a prop, when another component renders this page without a route.
 */
interface Props extends Pick<Given, 'menuId'> {
  navigation: Navigator;
  route?: { params?: Given };
}

/** The version's name, with a mark if the version is sealed and can't change any more. */
const versionText = ({ versionName = '', released }: DocVersion): string =>
  released ? `${versionName}(${t('封版')})` : versionName;

const versionKey = ({ versionId }: DocVersion) => String(versionId);

/** The drawings or models of a module. The page shows one version; its title is a menu of all versions. */
export default function DocEntryPage({ navigation, route, ...props }: Props) {
  // Props are spread last, so a `menuId` prop wins over the one in the route.
  const { menuId, title = t('模型'), moduleCode, item = {} } = { ...route?.params, ...props };
  // Kept in state so that the store stays the same object on each render; it is also the query of
  // the version list.
  const [store] = useState(() => {
    // The menu entry decides first, then the module code of `item`, then that of the route.
    const known = storeOfModule(menuId ? getMenuInfoById(menuId).moduleCode : (item.moduleCode ?? moduleCode));
    return item.baseUrl ? { ...known, baseUrl: item.baseUrl } : known;
  });
  // A given `dataList` is used as it is, without a request and in its own order. A loaded list is
  // copied first, because `reverse` changes the array in place.
  const versions = useRecords({
    // Newest first.
    load: async () => item.dataList ?? [...(await getDocsVersions(store.projectId, store.baseUrl))].reverse(),
    query: store,
    keyOf: versionKey,
  });
  const [version, choose] = useChosen(versions, item.versionItem);
  if (!version) return <EntryFrame {...{ navigation, title }} list={versions} empty={t('没有版本数据')} />;
  const titleView = (
    <View role="heading" aria-level={1}>
      <BuildingUnitPopupView
        menuList={versions.records.map((one) => ({ ...one, text: versionText(one) }))}
        selectedIndex={versions.records.indexOf(version)}
        onSelected={choose}
      />
    </View>
  );
  // The key makes React build a new folder view for another version, so no state of the previous
  // one is carried over.
  return <VersionFolder key={versionKey(version)} {...{ navigation, store, version, title, titleView }} />;
}

interface FolderProps {
  navigation: Navigator;
  store: ReturnType<typeof storeOfModule>;
  version: DocVersion;
  title: string;
  titleView?: React.ReactNode;
}

const containerKey = ({ containerId }: { containerId: Id }) => String(containerId);

/** The root folder of a version. */
export function VersionFolder({ navigation, store, version, title, titleView }: FolderProps) {
  // A list with a single record, used for its loading, error and retry states. The version id is
  // the query, so the folder belongs to that version.
  const root = useRecords({
    load: async () => [{ ...(await openRoot(store, version)), versionItem: version }],
    query: version.versionId,
    keyOf: containerKey,
  });
  const [place] = root.records;
  // The version menu stays in the header here too, so the user can switch to another version while
  // this one loads or after it has failed.
  if (!place) return <EntryFrame navigation={navigation} title={titleView ?? title} list={root} />;
  return <FolderScreen {...{ navigation, place, title, titleView }} page="DocFileListView" isRoot />;
}
