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
  /** JSON texts, as records hold them, or what they say. */
  position?: unknown;
  positionCoordinate?: unknown;
  /** Of a measured area. */
  itemId?: Id;
  /** Of a delivery, which came after the entry records. */
  isDelivery?: boolean;
  /** It has not been sent yet. */
  isWaiting?: boolean;
  /** The page moves to it. */
  selected?: boolean;
}

/** The drawing or model that is shown. */
export interface ShownFile {
  docType: DocType;
  fileId: Id;
  /** Of several models shown as one. */
  integrateId?: Id;
  /** Calls a function of the viewer's page. */
  call: (name: string, ...args: unknown[]) => void;
}

/** What a kind shows in a model in place of dots. */
export interface ElementLayer {
  /** Beside the way back. */
  button: { icon: string; label: string; onPress: () => void };
  /** Runs when the model is drawn, and again when records have changed. */
  load: () => void;
  /** More groups for the attributes of an element. */
  getExtraProperties: (elementId?: Id) => PropertyGroup[] | null;
  /** Why the chosen element cannot be taken yet. */
  refuse: (elementId?: Id) => string | undefined;
  /** With what the form is opened beside the element. */
  formParams: () => object;
}

/** What the records of one feature do on drawings and models. */
export interface ElementKind {
  /** For what the page is opened: to see the records, or to choose a place for a new one or another place for one. */
  pageTypes: Record<'view' | 'create' | 'edit', PageTypeName>;
  mayCreate: (inspectionType: string) => boolean;
  loadDots?: (file: ShownFile) => Promise<Dot[]>;
  /** New records on the file that wait for a network. */
  loadWaiting?: (file: ShownFile) => Promise<Dot[]>;
  /** What the user can do with the record behind a dot. */
  actions?: (dot: Dot) => RecordAction[];
  /** Why the chosen element cannot be taken. */
  refuse?: (elementId?: Id) => string | undefined;
  /** The page that lists several records of one element. */
  history?: PageName;
  /** The page for a new record. */
  form: PageName;
  refreshEvents: AnyTopic[];
  /** Its places lie on the file that the record names already. */
  hasFixedFile?: boolean;
  /** Models only. */
  openLayer?: (file: ShownFile) => ElementLayer;
}
