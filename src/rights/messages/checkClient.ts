export { checkClient } from '#/offline/checkClient';
