export { inOrder } from './internal/inOrder';
