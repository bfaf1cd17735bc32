/*
 * Turns the flat list of stages and types into groups for the filter pane. An entry without a
 * parent becomes a group, and the entries that point to it become its items. Each item's value
 * holds both the id and the name.
 */
import { sameId } from '#/core/ids';
import { hasChosen } from '#/records/lists/filterOptions';
import type { Stage } from '#/services/progress';
import { type FilterGroup, FilterPaneView, type FilterValues } from '#/widgets/filter/FilterPaneView';

/**
 * A parentId of 0 or an empty one also counts as none.
 */
export const isStage = ({ parentId }: Stage): boolean => !parentId;

/** The types of work to choose from, grouped by stage. */
export const inspectionTypeGroups = (values: FilterValues, all: readonly Stage[] = []): FilterGroup[] =>
  all.filter(isStage).map((stage) => ({
    name: stage.name,
    groupType: FilterPaneView.GROUP_TYPE.expandable,
    minHeight: 161,
    keys: ['inspectionTypeId', 'inspectionTypeName'],
    items: all
      .filter(({ parentId }) => parentId && sameId(parentId, stage.id))
      .map(({ id, name }) => ({
        name,
        parentName: stage.name,
        value: { inspectionTypeId: id, inspectionTypeName: name },
        selected: hasChosen(values, 'inspectionTypeId', id),
      })),
  }));
