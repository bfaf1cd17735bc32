import { useCallback, useEffect, useState } from 'react';
import { formatDataSize } from '#/core/constants';
import { logError } from '#/core/log';
import { LocalDataFileLoader } from '#/offline/answers';
import { modelsSize } from '#/offline/models';

/** How much room the downloaded data takes, as a text that is empty until it is known. */
export const useCacheSize = (): [size: string, measure: () => Promise<string>] => {
  const [size, setSize] = useState('');
  const measure = useCallback(async () => {
    const text = formatDataSize((await LocalDataFileLoader.cacheSize()) + (await modelsSize()));
    setSize(text);
    return text;
  }, []);
  useEffect(() => {
    measure().catch((error) => logError('offline cache size', error));
  }, [measure]);
  return [size, measure];
};
