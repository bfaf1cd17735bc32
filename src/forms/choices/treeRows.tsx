/*
 * Choice rows whose entries open as a tree in a sheet. `TreeChoiceRow` gives `ChoiceRow` its own
 * `open` function, which shows a `TreePanel` with the row's list. A tap in the tree closes the
 * sheet and returns the entry through `choose`. Trees are flat lists linked by `parentId`, and
 * `loadFloors` builds such a list from the buildings.
 */
import { useWindowDimensions, View } from 'react-native';
import { TreeSelectView } from '#/choosers/trees/TreeSelectView';
import type { Id } from '#/core/ids';
import type { Stage } from '#/services/progress';
import { QRNActionSheet } from '#/widgets/sheets/QRNActionSheet';
import { SheetTitle } from '#/widgets/sheets/SheetTitle';
import { loadBuildings, loadStages } from '../requests';
import { ChoiceRow, type ChoiceRowProps } from './ChoiceRow';

interface PanelProps<Item extends Stage> {
  title: string;
  list: readonly Item[];
  chosen?: Item;
  onChoose: (item: Item) => void;
}

/** A tree in a sheet. Entries at the top level are only groups and can't be chosen. */
function TreePanel<Item extends Stage>({ title, list, chosen, onChoose }: PanelProps<Item>) {
  // Read with a hook so that the sheet keeps to 80% of the window when its size changes, such as
  // 640 of 800.
  const { height } = useWindowDimensions();
  return (
    <View style={{ height: height * 0.8 }}>
      <SheetTitle title={title} onClose={QRNActionSheet.close} />
      <TreeSelectView
        dataList={list}
        selectedItem={chosen}
        canSelected={({ parentId }) => Boolean(parentId)}
        selectCallback={(item) => {
          // Closed before the choice is reported, so that this call can't affect a sheet that
          // `onChoose` might open.
          QRNActionSheet.close();
          onChoose(item);
        }}
      />
    </View>
  );
}

interface TreeRowProps<Item extends Stage> extends ChoiceRowProps<Item> {
  load: () => Promise<readonly Item[]>;
  nameOf?: (item: Item) => string;
}

const TreeChoiceRow = <Item extends Stage>(props: TreeRowProps<Item>) => (
  <ChoiceRow
    {...props}
    open={({ list }, chosen, choose) => {
      // A missing title becomes an empty string.
      const title = props.title?.trim() ?? '';
      QRNActionSheet.show(<TreePanel {...{ title, list, chosen }} onChoose={choose} />, title);
    }}
  />
);

/** A construction stage, chosen from a tree of its groups. */
export const InspectionTypeView = (props: ChoiceRowProps<Stage>) => <TreeChoiceRow {...props} load={loadStages} />;

/** A building or one of its floors. Both contain the building's id and name. */
interface FloorEntry extends Stage {
  buildingId?: Id;
  buildingName?: string;
  /**
   * The floor fields are missing in the entry of a building itself.
   */
  floorId?: Id;
  floorName?: string;
}

/**
 * Each building is followed by its floors. The prefix keeps the ids in the list distinct: floor 7
 * becomes "f7" beside building 7, while `floorId` keeps the plain 7. Buildings get no `parentId`,
 * which makes them groups that can't be chosen.
 */
const loadFloors = async (): Promise<FloorEntry[]> =>
  (await loadBuildings()).flatMap(({ id, name, floors = [] }) => [
    { id, name, buildingId: id, buildingName: name },
    ...floors.map((floor) => ({
      id: `f${floor.id}`,
      parentId: id,
      name: floor.name,
      floorId: floor.id,
      floorName: floor.name,
      buildingId: floor.buildingId,
      buildingName: name,
    })),
  ]);

/**
 * Adds the building, as in "A1_3F", because a floor's name alone doesn't tell which building it is
 * in. An entry without a floor name keeps its own name.
 */
const floorName = ({ name, buildingName, floorName: floor }: FloorEntry) =>
  buildingName && floor ? `${buildingName}_${floor}` : name;

/** A floor, chosen from a tree of the buildings. */
export const BuildingAndFloorSelectView = (props: ChoiceRowProps<FloorEntry>) => (
  <TreeChoiceRow {...props} load={loadFloors} nameOf={floorName} />
);
