import { useState } from 'react';
import { t } from '#/core/i18n';
import { perform } from '#/records';

/**
 * Ties a record to the one from which it has followed. One that could not be tied is kept: another press ties it, and
 * makes no second one.
 */
export function useFollowUp<Made>(tie: (made: Made) => Promise<unknown>, onTied: () => void) {
  const [untied, setUntied] = useState<Made>();
  const follow = async (made: Made) => {
    setUntied(made);
    if (await perform(() => tie(made), { busy: t('加载中...'), failed: t('关联失败') })) onTied();
  };
  return { follow, retry: untied && { text: t('重新关联'), onPress: () => void follow(untied) } };
}
