import { t } from '#/core/i18n';
import type { Values } from '#/forms/engine';
import type { RecordAction } from '#/widgets/buttons/recordActions';

const isEntered = (value: unknown): boolean => (Array.isArray(value) ? value.length > 0 : Boolean(value));

/** Handing over a step discards what the user has entered, so ask first. */
export const handOverQuestion = ({ description, files, videos }: Values): RecordAction['question'] =>
  [description, files, videos].some(isEntered)
    ? { title: t('是否放弃已编辑的数据？'), text: t('任务分派后，已填写的内容不会保存'), confirm: t('继续分派') }
    : undefined;
