import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { PropertyGroup } from '#/services/models';
import { showModelPannelByView } from '../sidePanel';
import { type ElementPlace, loadElementProperties } from './elementProperties';
import { ModelAttributeView } from './ModelAttributeView';

interface ModelPlace extends Omit<ElementPlace, 'elementId' | 'locateType'> {
  /** The model was opened to see what was measured; the results come last. */
  isMeasurement?: boolean;
  measurementResult?: PropertyGroup['items'];
}

const open = (load?: () => Promise<PropertyGroup[]>) =>
  showModelPannelByView(<ModelAttributeView load={load} />, t('属性'));

export const ModelAttributePanel = {
  show(
    { isMeasurement, measurementResult = [], ...place }: ModelPlace,
    elementId?: Id,
    locateType?: string,
    extraGroups: readonly PropertyGroup[] | null = [],
  ): void {
    const measured = isMeasurement ? [{ group: t('实测细项'), items: measurementResult }] : [];
    const extra = [...(extraGroups ?? []), ...measured];
    open(elementId ? () => loadElementProperties({ ...place, elementId, locateType }, extra) : undefined);
  },

  /** Shows what the package of a model says. */
  showOffline(groups: readonly PropertyGroup[]): void {
    open(async () => [...groups]);
  },
};

/** What the page of a viewer says was chosen. */
export interface ChosenPart {
  elementId?: Id;
  /** In which of several models that are shown as one. */
  fileId?: Id;
  /** A room or space, with its `locateType`. */
  id?: Id;
  locateType?: string;
  properties?: PropertyGroup[];
}

export const showModelAttribute = (
  part: ChosenPart | null | undefined,
  containerId: Id,
  fileId: Id,
  extraGroups?: readonly PropertyGroup[] | null,
): void => {
  if (!part) return;
  const { elementId, id, locateType, properties } = part;
  const place = { projectId: storage.loadProject(), containerId, fileId };
  if (locateType) ModelAttributePanel.show(place, id, locateType);
  else if (properties) ModelAttributePanel.showOffline([...properties, ...(extraGroups ?? [])]);
  else ModelAttributePanel.show(place, elementId, undefined, extraGroups);
};
