import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { PropertyGroup } from '#/services/models';
import { showModelPannelByView } from '../sidePanel';
import { type ElementPlace, loadElementProperties } from './elementProperties';
import { ModelAttributeView } from './ModelAttributeView';

interface ModelPlace extends Omit<ElementPlace, 'elementId' | 'locateType'> {
  /** The model was opened from a measurement. Its results are shown last. */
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

  /** Shows attributes from the package of a model. */
  showOffline(groups: readonly PropertyGroup[]): void {
    open(async () => [...groups]);
  },
};

/** The part that the user has chosen on the viewer's page. */
export interface ChosenPart {
  elementId?: Id;
  /** The file of an integrated model that contains the part. */
  fileId?: Id;
  /** Id of a room or space, whose type is `locateType`. */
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
