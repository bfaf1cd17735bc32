import { decode } from './decode';
import { root, show } from './given';

void show((content) => {
  const text = document.createElement('pre');
  text.textContent = decode(content);
  root.append(text);
});
