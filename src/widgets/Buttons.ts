export { ActionButton } from './buttons/ActionButton';
export { StatusActionButton, type StatusActionButtonHandle } from './buttons/StatusActionButton';
