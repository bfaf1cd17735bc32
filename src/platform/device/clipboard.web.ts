import { t } from '#/core/i18n';
import { Unavailable } from '../unavailable';

const type = 'text/plain';

/** Browsers offer their clipboard on https only; the old way works everywhere, in answer to a press. */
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
 * Copies a text, which may still be on its way: begun within the press, it is copied also where the browser has
 * forgotten the press when the text arrives.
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
  // A text that never arrives is another failure than a browser that does not copy.
  const value = await text;
  if ((await failed) && !copySelection(value)) throw new Unavailable(t('当前浏览器不支持复制，请手动复制'));
};
