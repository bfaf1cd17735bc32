export { ActionButton } from './buttons/ActionButton';
export { StatusActionButton } from './buttons/StatusActionButton';
