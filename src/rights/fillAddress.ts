import { processUrlParams } from '#/core/constants/urlParams';
import { hasBridge } from '#/core/hosts';

/** Local files and paths without a host belong to the client. Browsers read "//" and "/\" as the start of a host. */
const isOwn = (address: string): boolean => hasBridge(address) || /^(file:\/\/\/|\/(?![\\/\s]))/i.test(address);

/** Fills the placeholders of a URL from a message or module. Only the client's own hosts receive the login. */
export const fillAddress = (template?: string): string => {
  if (!template) return '';
  const address = processUrlParams(template);
  return isOwn(address) ? address : processUrlParams(template, [{ key: '{token}', value: '' }]);
};
