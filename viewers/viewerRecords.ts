/** In metres, z points upwards. */
export interface Place {
  x: number;
  y: number;
  z: number;
}

/** The position from which a user viewed a model. */
export interface Viewpoint {
  eye: Place;
  target: Place;
}

/** A record of the client with its place. When the user taps it, it is returned to the client unchanged. */
export interface Dot {
  inspectionId?: number | string;
  facilityId?: number | string;
  id?: number | string;
  qcState?: string;
  elementId?: string;
  /** The record for which the file was opened. */
  selected?: boolean;
  /** The viewpoint at which the record was created, and the room that was open. The client defines the field's name. */
  position?: Partial<Viewpoint> & { sectionBoxState?: Area | null };
  positionCoordinate?: Partial<Place>;
  drawingPositionX?: number;
  drawingPositionY?: number;
  drawingPositionZ?: number;
}

/** A comment at a place. Markups from other systems have only the fields listed here. */
export interface Markup extends Dot {
  text?: string;
}

/** A room or other space to show. */
export interface Area {
  id: string | number;
  name?: string;
  locateType?: 'room' | 'space';
  elevation?: number;
  height?: number;
  min?: { x: number; y: number };
  max?: { x: number; y: number };
}

/** Hides the elements that match all of these values. An empty `systemType` stands for none. */
export interface Condition {
  levelName?: string;
  categoryId?: string;
  specialty?: string;
  systemType?: string;
}

export interface Settings {
  [button: string]: unknown;
}

interface Group {
  group: string;
  items: { key: string; value?: string }[];
}

/** The files of a view, which are in the same folder. */
export interface Manifest {
  kind: 'model' | 'drawing' | 'integration';
  name: string;
  files: { fileId: string; sceneId?: string; url: string }[];
  views?: { id: string | number; name: string; fileId?: string; url: string }[];
  /** Only in offline packages: the trees, and the URL of the attributes by element. */
  trees?: unknown;
  properties?: string;
}

export type Attributes = Record<string, Group[]>;
