/*
 * Lines and checks shared by the health forms: ID card number, temperature and a general required
 * text line. Each line is wrapped in needed, which carries the message for a missing value, while
 * the checks judge the text itself.
 */
import { t } from '#/core/i18n';
import { needed, textLine } from '#/forms/plainFields';
import { idNumberLine } from '../base/fields';

const ID_LENGTH = 18;

/**
 * Returns the message, or undefined if the number is acceptable. Only the length is tested: 17
 * characters give the second message, 18 pass whatever they are.
 */
export const idProblem = (text: string | undefined): string | undefined => {
  if (!text) return t('请填写身份证号');
  return text.length === ID_LENGTH ? undefined : t('身份证号为18位');
};

/** Some numbers end in a letter, which a numeric keyboard lacks. */
export const idCardLine = () =>
  needed(idNumberLine('idCardNum', { title: t('身份证号'), required: true, check: idProblem }), t('请填写身份证号'));

export const temperatureLine = () =>
  needed(
    textLine('temperature', {
      title: t('体温'),
      required: true,
      maxLength: 5,
      keyboardType: 'decimal-pad',
      extraText: '℃',
      // '36.5' passes, while '36..5' becomes NaN and is refused. An empty text counts as 0 and
      // passes here, so the wrapper has to catch it. No range is checked.
      check: (text) => (Number.isFinite(Number(text)) ? undefined : t('请填写体温')),
    }),
    t('请填写体温'),
  );

/** A required line. */
export const line = (
  dataKey: string,
  title: string,
  missing: string,
  more: Partial<Parameters<typeof textLine>[1]> = {},
) => needed(textLine(dataKey, { title, required: true, ...more }), missing);
