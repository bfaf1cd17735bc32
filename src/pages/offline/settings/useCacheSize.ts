import { useCallback, useEffect, useState } from 'react';
import { formatDataSize } from '#/core/constants';
import { logError } from '#/core/log';
import { LocalDataFileLoader } from '#/offline/storedReplies';

/** The size of basic data and to-dos as a text, which is empty until it is known. */
export const useCacheSize = (): [size: string, measure: () => Promise<string>] => {
  const [size, setSize] = useState('');
  const measure = useCallback(async () => {
    const text = formatDataSize(await LocalDataFileLoader.downloadSize());
    setSize(text);
    return text;
  }, []);
  useEffect(() => {
    measure().catch((error) => logError('offline cache size', error));
  }, [measure]);
  return [size, measure];
};
