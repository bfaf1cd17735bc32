import { t } from '#/core/i18n';
import { Unavailable } from '../unavailable';

const type = 'text/plain';

/** Browsers offer the clipboard API on https only. This older way works everywhere, but only in response to a tap. */
const copySelection = (text: string): boolean => {
  const field = document.createElement('textarea');
  field.value = text;
  field.readOnly = true;
  field.style.position = 'fixed';
  field.style.opacity = '0';
  document.body.append(field);
  const focused = document.activeElement;
  field.select();
  const isCopied = document.execCommand('copy');
  field.remove();
  if (focused instanceof HTMLElement) focused.focus();
  return isCopied;
};

/**
 * Copies a text, which may still be loading. The copy starts at once, because browsers allow it only shortly after a
 * tap, and the text may arrive later than that.
 */
export const copyText = async (text: string | Promise<string>): Promise<void> => {
  const { clipboard } = navigator as { clipboard?: Clipboard };
  let copying: Promise<void> | undefined;
  if (clipboard && typeof ClipboardItem !== 'undefined') {
    const data = Promise.resolve(text).then((value) => new Blob([value], { type }));
    copying = clipboard.write([new ClipboardItem({ [type]: data })]);
  }
  const failed = copying
    ? copying.then(
        () => false,
        () => true,
      )
    : true;
  // If the text itself fails to load, throw that error, not the one about the clipboard.
  const value = await text;
  if ((await failed) && !copySelection(value)) throw new Unavailable(t('当前浏览器不支持复制，请手动复制'));
};
