/*
 * Two form rows whose choice is made on a separate page, opened with `storage.pushNext`. Each row
 * keeps its value in local state, gives it to the page as the current selection, and receives the
 * new one in a callback that updates the state and then tells the form. The place row works with a
 * list of places, the floor row with a single floor.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { useEditableValue } from '#/widgets/useEditableValue';
import { useOpening } from '../engine';
import { DetailLinkRow } from '../rows/DetailLinkRow';
import type { ChoiceRowProps } from './ChoiceRow';
import { ItemBlocksView } from './ItemBlocksView';

type Place = {
  id?: Id;
  name?: string;
  code?: string;
  /** Names of the levels above this place. */
  fullPath?: string[];
};

interface PlacesProps extends Omit<ChoiceRowProps<Place>, 'value' | 'selectCallback'> {
  value?: readonly Place[] | null;
  /**
   * Receives an empty list when the place is removed.
   */
  selectCallback?: (places: readonly Place[]) => void;
  navigation?: MaybeNavigator;
}

/**
 * In the web client this is the name alone, elsewhere the whole path: `fullPath` ["A", "B"] with
 * the name "C" gives "A/B/C". Without a path only the name is left.
 */
const placeName = ({ name, fullPath = [] }: Place) => (isWebClient() ? name : [...fullPath, name].join('/'));

/** A place from the tenant's own list of places. */
export function SiteExtSelectView({ value, dataList, selectCallback, navigation, ...props }: PlacesProps) {
  // `dataList` serves as the initial value only if `value` is null or missing. An empty `value`
  // stays empty.
  const [places, setPlaces] = useEditableValue(value ?? dataList ?? []);
  // Undefined for an empty list. The row's own text shows only this first place.
  const [place] = places;
  const { editable = true } = props;
  // Used for both choosing and removing, so the state and the form get the same list.
  const take = (chosen: readonly Place[]) => {
    setPlaces(chosen);
    selectCallback?.(chosen);
  };
  const choose = () => {
    Keyboard.dismiss();
    storage.pushNext(navigation, 'TreeDataSelectPage', {
      title: t('选择部位'),
      endsWithTap: true,
      config: {
        moduleDataKey: 'QualityInspectionPositionDict2',
        url: '/quality/qualityInspectionOtherBuilding',
        idKey: 'id',
        parentIdKey: 'parentId',
        search: true,
        selectedItems: places,
        multiple: false,
      },
      // Without confirmation the earlier places stay as they are.
      callback: (chosen, confirmed) => {
        if (confirmed) take(chosen);
      },
    });
  };
  useOpening(choose);
  // Only an optional, editable row lets the user remove its place. The place then appears as a
  // block below the row, and the row's own content becomes a space so that the name isn't shown
  // twice.
  const isRemovable = place && editable && !props.showStar && !props.showRequired;
  return (
    <>
      <DetailLinkRow
        {...props}
        content={isRemovable ? ' ' : place && placeName(place)}
        placeholder={props.placeholder || (props.showRequired ? t('请选择（必填）') : t('请选择'))}
        bottomSeparator={isRemovable ? 'none' : (props.bottomSeparator ?? 'indent')}
        hideArrow={!editable}
        onPress={editable ? choose : undefined}
      />
      {isRemovable && (
        <ItemBlocksView
          items={places}
          getText={(one) => placeName(one) ?? ''}
          onBlockClick={choose}
          onDelete={() => take([])}
        />
      )}
    </>
  );
}

interface FloorChoice {
  buildingId?: Id;
  buildingName?: string;
  floorId?: Id;
  floorName?: string;
}

interface FloorProps extends ChoiceRowProps<FloorChoice> {
  /** Only floors on which this construction stage takes place can be chosen. */
  inspectionTypeId?: Id;
  navigation?: MaybeNavigator;
}

/** A floor, chosen on a drawing of its building. */
export function BuildingAndFloorSelectViewNew({ inspectionTypeId, navigation, ...props }: FloorProps) {
  const [floor, setFloor] = useEditableValue(props.value);
  // Handed back to the page when it opens again. The form doesn't receive it.
  const [selectedIndex, setSelectedIndex] = useState(0);
  const choose = () => {
    Keyboard.dismiss();
    storage.pushNext(navigation, 'GraphicProgressBuildingFloorPage', {
      title: t('楼栋楼层'),
      item: {
        inspectionTypeId,
        selectedItem: floor,
        selectedIndex,
        selectCallback: (chosen: FloorChoice, buildingIndex: number) => {
          setFloor(chosen);
          setSelectedIndex(buildingIndex);
          props.selectCallback?.(chosen, props.forceUpdate);
        },
      },
    });
  };
  // For example "A1" and "3F" give "A1_3F". A floor that lacks either name is shown as "unknown",
  // while no floor at all leaves the placeholder.
  const names = floor?.buildingName && floor.floorName ? `${floor.buildingName}_${floor.floorName}` : 'unknown';
  // The page needs the construction stage, so the row can't be pressed without one.
  const isEditable = props.editable !== false && !!inspectionTypeId;
  return (
    <DetailLinkRow
      title={props.title}
      showStar={props.showStar}
      content={floor && names}
      placeholder={props.showRequired ? t('必填项') : t('请选择')}
      topSeparator={props.topSeparator}
      bottomSeparator={props.bottomSeparator ?? 'indent'}
      hideArrow={props.editable === false}
      onPress={isEditable ? choose : undefined}
    />
  );
}
