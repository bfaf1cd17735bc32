import { renderAsync } from 'docx-preview';
import { root, show } from './given';

void show((content) =>
  renderAsync(content, root, undefined, { inWrapper: false, ignoreWidth: true, ignoreHeight: true }),
);
