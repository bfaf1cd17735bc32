import { renderAsync } from 'docx-preview';
import { root, show } from './given';

void show((content) =>
  // Embedded web pages would run as a part of this page.
  renderAsync(content, root, undefined, {
    inWrapper: false,
    ignoreWidth: true,
    ignoreHeight: true,
    renderAltChunks: false,
  }),
);
