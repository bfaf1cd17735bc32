/** Older programs on site computers still write Chinese in GBK. */
export const decode = (content: ArrayBuffer): string => {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(content);
  } catch {
    return new TextDecoder('gbk').decode(content);
  }
};
