/*
 * Shows the organisations as a tree in a side drawer and switches the portal to the one pressed.
 * The panel narrows the loaded list with `organisationsFor` for display, but keeps the full list
 * to look up the record behind a tree item. The tenant's configuration decides on search, sorting
 * and coloured legends, and the portal settings on the fields that make up a name.
 */
import { useMemo, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { TreeView } from '#/choosers/trees/TreeView';
import { t } from '#/core/i18n';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { color, font, space } from '#/core/tokens';
import { useOrganisations } from '#/shell/organisations';
import { type PortalSettings, portalSettings, switchPortalTo } from '#/shell/portals';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { makeSideDrawer } from '#/widgets/overlay/sideDrawer';
import { organisationName, organisationsFor } from './organisations';

const drawer = makeSideDrawer(() => t('组织'));

const circle = (tint: string | undefined, style: object) => (
  <Image source={loadIcon('ORG_TYPE_CIRCLE')} style={style} tintColor={tint} />
);

/** Explains the colours of the projects. */
function Legends() {
  // An entry without a name is labelled by its position, so the second one gets the word for
  // legend followed by 2.
  const { enable, items } = TenantCustomConfig.commonCustomConfig().orgTree.legends;
  if (!enable) return null;
  return (
    <View style={styles.legends}>
      {items?.map(({ name, color: tint, style }, index) => (
        <View key={`${name} ${tint}`} style={styles.legend}>
          {circle(tint, { ...styles.circle, ...style })}
          <AppText style={styles.legendText}>{name || `${t('图例')}${index + 1}`}</AppText>
        </View>
      ))}
    </View>
  );
}

type Ordered = Partial<Pick<Organisation, 'type' | 'order'>>;

/** Sorts projects by the order of their legend, highest first. The enterprise's levels keep their places. */
const sortProjects = (siblings: Ordered[], added: Ordered): void => {
  // Adding anything but a project, or a project whose order is missing or negative, leaves the
  // siblings as they are.
  if (added.type !== storage.project || (added.order ?? -1) < 0) return;
  // Projects with the orders 1 and 3 end up as 3, 1. Different types compare as equal, and the
  // stable sort leaves such a pair in place.
  siblings.sort((one, other) => (one.type === other.type ? (other.order ?? 0) - (one.order ?? 0) : 0));
};

/**
 * The drawer closes at once and doesn't wait for the switch, whose promise is deliberately not
 * awaited.
 */
const choose = (organisation: Organisation, { menuIndex }: PortalSettings): void => {
  drawer.close();
  void switchPortalTo(() => organisation, menuIndex, '');
};

function OrganisationsPanel({ moduleCode }: { moduleCode?: string }) {
  // The settings are read once per mount, which also keeps the `shown` memo from being recomputed
  // on every render.
  const [settings] = useState(() => portalSettings(moduleCode));
  const { organisations: list, isLoading, error, retry } = useOrganisations();
  const shown = useMemo(() => organisationsFor(list ?? [], settings), [list, settings]);
  const { search, enableSort, legends } = TenantCustomConfig.commonCustomConfig().orgTree;

  // The list itself is tested before loading and errors, so organisations that are already there
  // stay visible during a reload or after a failed one.
  if (!list && isLoading) return <LoadingView />;
  if (!list) return <FailedView error={error} onRetry={retry} />;
  if (!shown.length) return <NoDataView text={t('暂无数据')} />;
  const find = (id: unknown) => list.find((one) => one.id === id);
  return (
    <TreeView
      data={shown}
      width="100%"
      search={search?.enable}
      searchPlaceholder={search?.placeholder && t(search.placeholder)}
      getItemContent={({ extData, name = '' }) => organisationName({ extData, name }, settings.showFieldKeys)}
      renderLegendsView={() => <Legends />}
      renderIcon={({ id }, style) => {
        // A circle is drawn only if legends are enabled and the organisation has a colour;
        // otherwise the callback returns undefined.
        const tint = legends?.enable ? find(id)?.color : undefined;
        return tint ? circle(tint, StyleSheet.flatten(style)) : undefined;
      }}
      sortFunc={enableSort ? sortProjects : undefined}
      onItemSelected={({ id }) => {
        // The tree hands back its own item, so the full organisation is found by id, and an
        // unknown id does nothing.
        const organisation = find(id);
        if (organisation) choose(organisation, settings);
      }}
    />
  );
}

/** A drawer with the tenant's enterprise and projects. A press opens the home page of one of them. */
export const OrgSwitchDrawer = {
  open: (moduleCode?: string) => drawer.open(<OrganisationsPanel moduleCode={moduleCode} />),
  close: drawer.close,
};

const styles = StyleSheet.create({
  legends: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, paddingHorizontal: space.settings, paddingBottom: 8 },
  legend: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  legendText: { color: color.hint, fontSize: font.note },
  circle: { width: 14, height: 14 },
});
