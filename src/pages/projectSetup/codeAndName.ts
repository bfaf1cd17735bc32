import { t } from '#/core/i18n';
import type { Field } from '#/forms/engine';
import { needed, textLine } from '#/forms/plainFields';

export const missing = () => t('请编辑必填项字段，再保存');

type Keys = 'code' | 'name' | 'simpleName';
type Texts = Partial<Record<Keys, string>>;

/** The texts by which users find a part of the project. All of them are required. */
export const codeAndName = (titles: Texts, record: Texts): Field[] =>
  (Object.keys(titles) as Keys[]).map((key) =>
    needed(
      textLine(key, {
        title: titles[key] ?? '',
        value: record[key],
        required: true,
        ...(key === 'simpleName' && { maxLength: 6, placeholder: t('必填项(6字以内)') }),
      }),
      missing(),
    ),
  );
