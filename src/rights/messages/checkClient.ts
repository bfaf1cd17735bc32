export { type ClientDemand, checkClient } from '#/offline/checkClient';
