import { t } from '#/core/i18n';
import type { FaceResult } from '#/services/siteRecords/clockIn';

const ENOUGH = 60;

interface Account {
  name?: string;
  phone?: unknown;
}

/** Why the face is not accepted as the user's. Undefined if it is. */
export function refuseFace({ name, phone, score }: FaceResult, account: Account): string | undefined {
  if (!name || name !== account.name) return t('人脸识别失败，人员不匹配!');
  if (phone && account.phone && String(phone) !== String(account.phone)) return t('人脸识别失败，手机号不匹配!');
  return Number(score ?? 0) >= ENOUGH ? undefined : t('人脸识别失败，匹配度过低!');
}
