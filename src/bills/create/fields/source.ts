import { t } from '#/core/i18n';
import type { Form, Values } from '#/forms/engine';
import type { BillFeature, CreateInfo } from '../..';

/** The data from which the fields of a bill are made. */
export interface FieldSource {
  feature: BillFeature;
  info: CreateInfo;
  /** The form of the fields, for those that depend on each other. */
  form: Form;
}

/** Returns a check that shows the message if a value of the field is missing. */
export const requireValue = (key: string, message: string) => (converted: Values | null) =>
  converted?.[key] ? undefined : message;

/** The message if nothing is chosen, with the tenant's name for the field. */
export const notChosenText = (title: string): string => t('您还未选择{{title}}！', { title: title.trim() });
