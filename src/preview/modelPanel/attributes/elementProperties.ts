import type { Id } from '#/core/ids';
import {
  type ElementProperties,
  getAreaProperty,
  getIntegrationsAreaProperty,
  getIntegrationsElementProperty,
  getIntegrationsRoomProperty,
  getModelElementPropertyInfo,
  getRoomProperty,
  type PropertyGroup,
} from '#/services/models';

/** Identifies an element, a room or a space. */
export interface ElementPlace {
  projectId?: Id;
  containerId: Id;
  fileId?: Id;
  /** True for an element of an integrated model. */
  isIntegration?: boolean;
  integrateId?: Id;
  buildingId?: Id;
  elementId: Id;
  /** "room" or "space". Any other value means an element. */
  locateType?: string;
}

const roomOrSpace = { room: getRoomProperty, space: getAreaProperty };
const integratedRoomOrSpace = { room: getIntegrationsRoomProperty, space: getIntegrationsAreaProperty };

const ask = async (place: ElementPlace): Promise<ElementProperties | undefined> => {
  const { projectId = '', containerId, fileId = '', integrateId = '', buildingId = '', elementId } = place;
  const { locateType, isIntegration } = place;
  if (locateType === 'room' || locateType === 'space') {
    return isIntegration
      ? integratedRoomOrSpace[locateType](containerId, integrateId, elementId)
      : roomOrSpace[locateType](containerId, fileId, elementId);
  }
  if (isIntegration) return getIntegrationsElementProperty(containerId, integrateId, elementId, buildingId, fileId);
  return (await getModelElementPropertyInfo(projectId, containerId, fileId, elementId)).data;
};

/** Loads the attributes that the model has for an element, followed by those that the page around it adds. */
export const loadElementProperties = async (
  place: ElementPlace,
  extraGroups: readonly PropertyGroup[] = [],
): Promise<PropertyGroup[]> => {
  const groups = (await ask(place))?.properties ?? [];
  return place.locateType ? groups : [...groups, ...extraGroups];
};
