import { renderAsync } from 'docx-preview';
import { root, show } from './given';

void show((content) =>
  // Web pages inside a paper would run as a part of this one.
  renderAsync(content, root, undefined, {
    inWrapper: false,
    ignoreWidth: true,
    ignoreHeight: true,
    renderAltChunks: false,
  }),
);
