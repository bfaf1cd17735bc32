import { useEffect, useState } from 'react';
import { isInSegment } from '#/choosers/places/levels';
import { type Id, sameId } from '#/core/ids';
import { type FormBuilding, loadBuildings } from '../requests';
import { ChoiceRow, type ChoiceRowProps } from './ChoiceRow';
import { useChoices } from './useChoices';

interface SegmentOfBuilding {
  segmentId?: Id;
}

/** The buildings of a segment, or all buildings if no segment is given. */
export const getSegmentBuildings = <Building extends FormBuilding>(
  buildings: readonly Building[],
  segment?: SegmentOfBuilding | null,
): Building[] => buildings.filter((building) => !segment || isInSegment(building, segment.segmentId));

interface Props extends ChoiceRowProps<FormBuilding> {
  selectedSegment?: SegmentOfBuilding | null;
}

/** A building of the chosen segment. */
export function BuildingSelectView({ selectedSegment, dataList, ...props }: Props) {
  const all = useChoices(dataList ?? [], dataList ? undefined : loadBuildings);
  const list = getSegmentBuildings(all.list, selectedSegment);

  // Clear the building when the user changes to a segment that doesn't contain it. A stored building is kept.
  const segment = String(selectedSegment?.segmentId ?? '');
  const [lastSegment, setLastSegment] = useState(segment);
  const { value, selectCallback, forceUpdate } = props;
  const isForeign = !!value?.id && !list.some(({ id }) => sameId(id, value.id));
  const isLoaded = all.list.length > 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a change of segment clears the building
  useEffect(() => {
    if (!isLoaded || segment === lastSegment) return;
    setLastSegment(segment);
    if (isForeign) selectCallback?.(undefined, forceUpdate, true);
  }, [segment, isLoaded]);
  return <ChoiceRow {...props} choices={{ ...all, list }} />;
}
