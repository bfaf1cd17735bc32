/*
 * Shows the organisations from a shared hook and passes the chosen one to the callback in the
 * route's params, then goes back. The first organisation in the list is treated as the root: one
 * tab offers it alone, the other offers the whole list as a searchable tree. Both ways end in the
 * same choose function, which calls the callback before it leaves the page. Until there is a list,
 * a loading or failure view takes the place of the choice.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { ModuleTreeSelectView } from '#/choosers/trees/ModuleTreeSelectView';
import type { TreeEntry } from '#/choosers/trees/treeActions';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, size, space } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import { useOrganisations } from '#/shell/organisations';
import { AppText } from '#/widgets/AppText';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons/icons';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { TreeSelectItemView } from '#/widgets/trees/TreeSelectItemView';
import type { HomePortals } from '../data/menuTree';
import type { ChosenOrg } from '../data/orgMenu';

interface Params {
  /** With "WORKS", only projects can be chosen in the tree, since the enterprise's level has its own tab. */
  type?: 'DASHBOARD' | 'WORKS';
  /** Shows tabs for the two levels. */
  showFilter?: boolean;
  /**
   * Used only for the names on the tabs, so it matters only together with showFilter.
   */
  portalData?: HomePortals;
  selectedOrg?: ChosenOrg;
  callback?: (organisation: ChosenOrg) => void;
}

interface Props {
  navigation: MenuNavigation;
  route: { key: string; params?: Params };
}

/**
 * "root" offers just the first organisation, "leafs" the tree.
 */
type Level = 'root' | 'leafs';

function LevelTabs({
  level,
  portalData,
  onChange,
}: {
  level: Level;
  portalData: HomePortals;
  onChange(to: Level): void;
}) {
  // Without an enterprise entry the name is undefined and that tab is left out. The project tab
  // has a default name, so it is there in either case.
  const tabs: [Level, string | undefined][] = [
    ['root', portalData.enterprise?.name],
    ['leafs', portalData.project?.name || t('项目应用')],
  ];
  return (
    <View role="tablist" style={styles.tabs}>
      {tabs.map(([key, name]) => {
        const isActive = key === level;
        return (
          name && (
            <Pressable
              key={key}
              role="tab"
              aria-selected={isActive}
              hitSlop={(size.target - PILL) / 2}
              style={[styles.tab, isActive && { backgroundColor: AppTheme.primaryColor }]}
              onPress={() => onChange(key)}
            >
              <AppText style={[styles.tabText, isActive && styles.activeText]}>{name}</AppText>
            </Pressable>
          )
        );
      })}
    </View>
  );
}

const iconOf = ({ type }: { name?: string; type?: unknown }) => `ORG_TYPE_${type}`;

/** Lets the user choose one of the tenant's organisations. */
export function SelectOrgPage({ navigation, route }: Props) {
  // All params are optional. Without a callback, a choice merely closes the page.
  const { type, showFilter = false, portalData = {}, selectedOrg, callback } = route.params ?? {};
  const { organisations, isLoading, error, retry } = useOrganisations();
  // The list from the first render, or undefined if none was there yet. If the page opens with a
  // list and a different one arrives later, the tree's key changes from "true" to "false" and
  // React mounts a new tree.
  const [first] = useState(organisations);
  // Stays undefined until the user presses a tab, so the starting level can be worked out later,
  // when the list is there.
  const [chosenLevel, setLevel] = useState<Level>();
  const isSelected = ({ id }: Pick<Organisation, 'id'>) => sameId(id, selectedOrg?.id);

  // The caller gets a copy, so changing its fields does not touch the record in the shared list.
  const choose = (organisation: Organisation) => {
    callback?.({ ...organisation });
    storage.goBack(navigation, route.key);
  };
  // Applies to the tree only, and only if a type is given. The entry on the root tab goes straight
  // to choose, which is how the enterprise can still be picked with "WORKS".
  const canChoose = ({ type: kind, noPermission }: TreeEntry) =>
    !noPermission && (type !== 'WORKS' || kind === storage.project);

  const renderChoice = () => {
    // A list that is present is shown even during a reload or after an error. A missing list and
    // an empty one differ: the first is loading or has failed, the second means that the user has
    // no organisations.
    if (!organisations) return isLoading ? <LoadingView /> : <FailedView error={error} onRetry={retry} />;
    const [root] = organisations;
    if (!root) return <NoDataView text={t('您没有数据权限，请联系管理员添加权限！')} />;
    // A pressed tab wins. Otherwise the page opens on the level of the present choice: with tabs
    // and the root selected that is "root", in the other cases "leafs". Without tabs it stays on
    // the tree, as nothing else sets the level.
    const level = chosenLevel ?? (showFilter && isSelected(root) ? 'root' : 'leafs');
    return (
      <>
        {showFilter && <LevelTabs level={level} portalData={portalData} onChange={setLevel} />}
        {level === 'root' ? (
          <View style={inColumn.form}>
            <TreeSelectItemView
              nodeItem={root}
              expandable={false}
              selected={isSelected(root)}
              loadIconName={iconOf}
              onItemClick={choose}
            />
          </View>
        ) : (
          <ModuleTreeSelectView
            // The tree is built only once, so other organisations need a new one.
            key={String(organisations === first)}
            config={{
              moduleDataKey: 'openTreeDataSelectPage',
              dataList: organisations as (Organisation & TreeEntry)[],
              selectedItems: organisations.filter(isSelected) as (Organisation & TreeEntry)[],
              search: true,
              searchPlaceholder: t('请输入关键字搜索'),
              expandAll: true,
              onlyLeafCheck: true,
            }}
            canChoose={type && canChoose}
            renderItem={(item) => <TreeSelectItemView {...item} loadIconName={iconOf} />}
            onItemSelected={([chosen]) => {
              // The tree reports its own items, so the record is looked up by id in the list. If
              // none matches, the page stays open.
              const organisation = organisations.find(({ id }) => sameId(id, chosen?.id));
              if (organisation) choose(organisation);
            }}
          />
        )}
      </>
    );
  };
  return (
    <View style={styles.page}>
      <PageHeader
        title={t('选择组织')}
        left={
          <BarItems.LeftBarItem
            imageSource={loadIcon('icon_doc_close')}
            label={t('关闭')}
            onPress={() => storage.goBack(navigation, route.key)}
          />
        }
      />
      {renderChoice()}
    </View>
  );
}

/**
 * The height of a tab. It is smaller than a comfortable touch area, so hitSlop adds half of the
 * difference to size.target on each side: a target of 44 would give 6 above and 6 below.
 */
const PILL = 32;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  tabs: { ...inColumn.form, flexDirection: 'row', gap: 12, padding: space.settings, paddingBottom: 4 },
  tab: {
    minHeight: PILL,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderRadius: PILL / 2,
    backgroundColor: color.line,
  },
  tabText: { color: color.textSecond, fontSize: font.body },
  activeText: { color: color.white },
});
