import type { DocType } from '#/core/constants';
import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import type { AnyTopic } from '#/platform/events';
import type { PropertyGroup } from '#/preview/PreviewComponent';
import type { PageTypeName } from '#/preview/pageTypes';
import type { RecordAction } from '#/records';
import type { PlacedBill } from '#/services/bills';

/** A record that is marked on a drawing or a model. */
export interface Dot extends Partial<Omit<PlacedBill, 'position' | 'positionCoordinate'>> {
  id?: Id;
  /** JSON text, as records store it, or the parsed value. */
  position?: unknown;
  positionCoordinate?: unknown;
  /** For measurements: the measured item. */
  itemId?: Id;
  /** True for deliveries, false for the older entry records. */
  isDelivery?: boolean;
  /** The record has not been sent yet. */
  isWaiting?: boolean;
  /** The viewer moves to this dot. */
  selected?: boolean;
}

/** The drawing or model that is shown. */
export interface ShownFile {
  docType: DocType;
  fileId: Id;
  /** Set if several models are shown as one. */
  integrateId?: Id;
  /** Calls a function of the viewer's page. */
  call: (name: string, ...args: unknown[]) => void;
}

/** What a feature shows in a model instead of dots. */
export interface ElementLayer {
  /** A button in the page header. */
  button: { icon: string; label: string; onPress: () => void };
  /** Called when the model has been drawn, and again when records have changed. */
  load: () => void;
  /** Additional groups of properties of an element. */
  getExtraProperties: (elementId?: Id) => PropertyGroup[] | null;
  /** Returns why the chosen element cannot be used yet. */
  refuse: (elementId?: Id) => string | undefined;
  /** Parameters for the form, in addition to the element. */
  formParams: () => object;
}

/** How the records of one feature behave on drawings and models. */
export interface ElementKind {
  /** Page types for viewing the records, for choosing the place of a new one, and for changing a place. */
  pageTypes: Record<'view' | 'create' | 'edit', PageTypeName>;
  mayCreate: (inspectionType: string) => boolean;
  loadDots?: (file: ShownFile) => Promise<Dot[]>;
  /** Loads new records on the file that are not sent yet. */
  loadWaiting?: (file: ShownFile) => Promise<Dot[]>;
  /** Returns the user's actions for the record behind a dot. */
  actions?: (dot: Dot) => RecordAction[];
  /** Returns why the chosen element cannot be used. */
  refuse?: (elementId?: Id) => string | undefined;
  /** The page that lists several records of one element. */
  history?: PageName;
  /** The page for a new record. */
  form: PageName;
  refreshEvents: AnyTopic[];
  /** The record already names the file, so the user can only choose a place on it. */
  hasFixedFile?: boolean;
  /** Only for models. */
  openLayer?: (file: ShownFile) => ElementLayer;
}
