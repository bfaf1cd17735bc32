import type { Navigator } from '#/core/session';
import type { FormNavigation } from '#/forms/engine';
import type { RecordFormParams } from '#/records/form/useRecordForm';

/** The functions of a form view that the form page can call. */
export interface HostedForm {
  /** Saves the record on the server as a draft. */
  saveFormData?: () => void;
  /** Decides whether the page closes, and calls `done` for that. */
  goBack?: (navigation: Navigator, done: () => void) => void;
  /** Called before the page closes without a question. */
  saveLocalData?: () => void;
}

export interface FormPageParams extends RecordFormParams {
  formViewType?: string;
  menuId?: string | number;
  title?: string;
  /** The record can be saved as a draft. */
  staged?: boolean;
}

/** The properties of every view on the form page. */
export interface HostedProps<Params = object> {
  navigation: Navigator & FormNavigation;
  route: { key: string; name: string; params: FormPageParams & Params };
  onRef?: (form: HostedForm | null) => void;
}
