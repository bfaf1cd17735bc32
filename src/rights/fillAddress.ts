import { processUrlParams } from '#/core/constants/urlParams';
import { hasBridge } from '#/core/hosts';

/** Pages on the device and paths without a host belong to the client; browsers take "//" and "/\" for a host. */
const isOwn = (address: string): boolean => hasBridge(address) || /^(file:\/\/\/|\/(?![\\/\s]))/i.test(address);

/** Fills the placeholders of an address that a message or a module names. Only the client's own hosts get the login. */
export const fillAddress = (template?: string): string => {
  if (!template) return '';
  const address = processUrlParams(template);
  return isOwn(address) ? address : processUrlParams(template, [{ key: '{token}', value: '' }]);
};
