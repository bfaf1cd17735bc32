import { StyleSheet, View } from 'react-native';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { type MenuGroup, menuChildren, type SectionViewProps, useItemEntry } from '#/shell/menu';
import { AppTile } from '#/shell/menu/tiles/AppTile';
import { SectionCard } from '#/shell/menu/tiles/SectionCard';
import { useTileLayout } from '#/shell/menu/tiles/tileLayout';
import { loadIcon } from '#/widgets/icons/icons';
import { PlanCard } from './PlanCard';

/**
 * The section with its entries. Some pages pass only the ids of the entries or of the section, so the rest is taken
 * from the enterprise's menu.
 */
const sectionOf = ({ menuItem, menuId = '' }: SectionViewProps): MenuGroup =>
  menuItem?.children?.every((entry) => typeof entry === 'object')
    ? menuItem
    : {
        ...AuthorityUtil.getMenuInfoById(menuId, storage.enterprise),
        children: menuChildren(menuId, storage.enterprise).map((entry) => ({ ...entry, children: undefined })),
      };

interface Props extends SectionViewProps {
  /** The number of columns on a phone. */
  columns: number;
  /** The icon for entries that have none. */
  icon: string;
}

function TileSection({ columns, icon, ...props }: Props) {
  const { tileWidth } = useTileLayout(columns);
  const openEntry = useItemEntry();
  const section = sectionOf(props);
  return (
    <SectionCard section={section}>
      <View style={styles.tiles}>
        {section.children.map((item) => (
          <AppTile
            key={item.id}
            item={{ ...item, icon: item.icon ?? (loadIcon(item.type) ? item.type : undefined) }}
            defaultIcon={icon}
            width={tileWidth}
            // The page opens even if the rights can't be loaded.
            onPress={() => openEntry({ ...item, ignoreAuth: true }, { navigation: props.navigation })}
          />
        ))}
      </View>
    </SectionCard>
  );
}

export const FollowSectionView = (props: SectionViewProps) => (
  <TileSection {...props} columns={3} icon="icon_main_antiepidemic_supplies" />
);
export const CommonApplicationSectionView = (props: SectionViewProps) => (
  <TileSection {...props} columns={4} icon="icon_main_antiepidemic_ds" />
);
export const MyProjectSectionView = (props: SectionViewProps) => (
  <TileSection {...props} columns={3} icon="icon_sets_project" />
);

/** The plans that the user follows, each with the number of its open nodes. */
export function PlanTrackingSectionView(props: SectionViewProps) {
  const openEntry = useItemEntry();
  const section = sectionOf(props);
  return (
    <SectionCard section={section}>
      <View style={styles.plans}>
        {section.children.map((item) => (
          <PlanCard
            key={item.id}
            item={item}
            onPress={() => openEntry({ ...item, ignoreAuth: true }, { navigation: props.navigation })}
          />
        ))}
      </View>
    </SectionCard>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap' },
  plans: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, paddingHorizontal: 6, paddingBottom: 12 },
});
