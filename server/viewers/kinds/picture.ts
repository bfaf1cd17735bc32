import { fileName, root, show } from './given';

void show(async (content) => {
  const picture = new Image();
  picture.alt = fileName;
  // Browsers recognise other formats by their content, but not SVG.
  const type = /\.svg$/i.test(fileName) ? 'image/svg+xml' : '';
  picture.src = URL.createObjectURL(new Blob([content], { type }));
  await picture.decode();
  root.append(picture);
});
