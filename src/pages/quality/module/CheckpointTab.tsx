/*
 * Shows the checkpoints of one type of bill as a tree and reports what the user wants to do with
 * them. The types of buildings load first, and the chosen one decides which catalogue the tree
 * loads. Showing bills and creating one are left to the caller through `onShowList` and
 * `onCreate`, which both receive the checkpoint in the shape made by `chosenCheckpoint`, while
 * standards open directly from here.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import {
  BuildingUnitPopupView,
  type CheckpointNode,
  CheckpointTreeView,
  ItemAction,
  loadCheckpoints,
  openStandards,
  StandardsAction,
} from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';
import { color, space } from '#/core/tokens';
import type { BillTypeCode } from '#/services/bills';
import { getProjectTypeItems } from '#/services/projects';
import type { Checkpoint } from '#/services/quality/api';
import { reachesServer } from '#/transport/network/connection';
import { PendingView } from '#/transport/network/PendingView';
import { requireList } from '#/transport/request';
import { useRecords } from '#/widgets/lists/useRecords';
import { quality } from '../settings/quality';

/** The chosen checkpoint, with the parameter names that other pages expect. */
export interface CheckpointParams {
  qualityCheckpointId: Id;
  qualityCheckpointName?: string;
  qualityCheckpointFullPath: string;
  /** The catalogue entry, including its standard. */
  checkPointItem: Checkpoint;
}

/**
 * Renames the fields of a node and drops its children, so that a page parameter does not carry a
 * whole subtree.
 */
const chosenCheckpoint = ({ children: _, ...item }: CheckpointNode, path: string): CheckpointParams => ({
  qualityCheckpointId: item.id,
  qualityCheckpointName: item.name,
  qualityCheckpointFullPath: path,
  checkPointItem: item,
});

interface Props {
  navigation: Navigator;
  type: BillTypeCode;
  /** Offers a menu of building types, each with its own catalogue. */
  hasBuildingMenu?: boolean;
  /** Shows the bills of a checkpoint. */
  onShowList: (checkpoint: CheckpointParams) => void;
  /**
   * Reached through a button that appears just for users with the right to create this type of
   * bill.
   */
  onCreate: (checkpoint: CheckpointParams) => void;
}

/** The checkpoints of a catalogue, each with buttons for its bills, its standard and a new bill. */
export function CheckpointTab({ navigation, type, hasBuildingMenu, onShowList, onCreate }: Props) {
  // Without the menu, or offline, this gives an empty list and sends no request for the types.
  const kinds = useRecords({
    // Offline, the project has one catalogue for all types of buildings.
    load: async () => (hasBuildingMenu && reachesServer() ? requireList(await getProjectTypeItems()) : []),
    query: null,
  });
  // A position in the menu, not an id. It starts at 0, so the first type of building is chosen
  // without a tap.
  const [chosen, setChosen] = useState(0);
  // Has to stay below the hooks above, which must run on every render. It also holds the tree back
  // until the type is known, so that it does not begin with the wrong catalogue.
  if (!kinds.page) return <PendingView error={kinds.error} onRetry={kinds.retry} />;

  // The menu displays `text`, and a type without a name gets an empty label.
  const menu = kinds.records.map((kind) => ({ ...kind, text: kind.name ?? '' }));
  // An empty menu has no entry 0, so the id is undefined and the checkpoints load without a
  // building type. With types 7 and 9 and position 1, it is 9.
  const businessTypeId = menu[chosen]?.id;
  const mayCreate = quality.rights.create(type);
  // The type of building goes into `load` and also into `query`, so the tree can notice that
  // another catalogue is wanted. During a search the menu is read-only, which keeps the catalogue
  // from changing under the results.
  return (
    <CheckpointTreeView
      load={() => loadCheckpoints(type, { businessTypeId })}
      query={businessTypeId}
      renderHeader={(isSearching) =>
        menu.length > 0 && (
          <BuildingUnitPopupView
            menuList={menu}
            selectedIndex={chosen}
            readOnly={isSearching}
            headerStyles={styles.menu}
            onSelected={(_, index) => setChosen(index)}
          />
        )
      }
      renderActions={(item, path) => (
        <>
          <StandardsAction onPress={() => openStandards(navigation, item, { qualityType: type })} />
          {mayCreate && (
            <ItemAction
              icon="icon_module_create_white"
              label={t('新建')}
              onPress={() => onCreate(chosenCheckpoint(item, path))}
            />
          )}
        </>
      )}
      onItem={(item, path) => onShowList(chosenCheckpoint(item, path))}
    />
  );
}

const styles = StyleSheet.create({ menu: { paddingHorizontal: space.settings, backgroundColor: color.white } });
