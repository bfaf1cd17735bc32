import { fileName, root, show } from './given';

void show(async (content) => {
  const picture = new Image();
  picture.alt = fileName;
  // Only drawings made of lines need to be named as such.
  const type = /\.svg$/i.test(fileName) ? 'image/svg+xml' : '';
  picture.src = URL.createObjectURL(new Blob([content], { type }));
  await picture.decode();
  root.append(picture);
});
