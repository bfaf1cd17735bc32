import { Unavailable } from './unavailable';

/** The browser allows it in answer to a press only, and on https. */
export const copyText = async (text: string): Promise<void> => {
  try {
    await navigator.clipboard.writeText(text);
  } catch (error) {
    throw new Unavailable('当前浏览器不支持复制，请手动复制', { cause: error });
  }
};
