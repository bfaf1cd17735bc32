import type { Navigator } from '#/core/session';
import type { FormNavigation } from '#/forms/engine';
import type { RecordFormParams } from '#/records/form/useRecordForm';

/** What the form page can ask of the view that it shows. */
export interface HostedForm {
  /** Keeps the record on the server without submitting it. */
  saveFormData?: () => void;
  /** Decides whether the page closes, and calls `done` for that. */
  goBack?: (navigation: Navigator, done: () => void) => void;
  /** Runs before the page closes at once. */
  saveLocalData?: () => void;
}

export interface FormPageParams extends RecordFormParams {
  formViewType?: string;
  menuId?: string | number;
  title?: string;
  /** The record can be kept without submitting it. */
  staged?: boolean;
}

/** What every view on the form page gets. */
export interface HostedProps<Params = object> {
  navigation: Navigator & FormNavigation;
  route: { key: string; name: string; params: FormPageParams & Params };
  onRef?: (form: HostedForm | null) => void;
}
