import { t } from '#/core/i18n';

const known = '该单据已存在，请勿重复提交!';

/** Replacements for messages of the server that confuse a user whose form is sent a day after it was written. */
const plainTexts: Record<string, string> = {
  整改时限不能早于当天: '单据同步时已超过整改期限',
  '复查单已存在，请勿重复提交！': known,
  '整改单已存在，请勿重复提交！': known,
  已提交的单据不允许编辑: known,
};

export const refusalText = (message: string, isDeletion: boolean): string => {
  const text = isDeletion && message === '非法请求' ? '单据已删除' : plainTexts[message];
  return text ? t(text) : message;
};
