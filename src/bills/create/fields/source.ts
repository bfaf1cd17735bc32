import { t } from '#/core/i18n';
import type { Form, Values } from '#/forms/engine';
import type { BillFeature, CreateInfo } from '../..';

/** What the fields of a bill are made from. */
export interface FieldSource {
  feature: BillFeature;
  info: CreateInfo;
  /** The form that the fields belong to, for those that follow each other. */
  form: Form;
}

/** A check that tells the user what to do when one of the field's values is missing. */
export const needs = (key: string, message: string) => (converted: Values | null) =>
  converted?.[key] ? undefined : message;

/** What the user reads when nothing is chosen, under the name that the tenant has for the field. */
export const notChosen = (title: string): string => t('您还未选择{{title}}！', { title: title.trim() });
