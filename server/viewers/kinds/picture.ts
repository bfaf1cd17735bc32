import { fileName, root, show } from './given';

void show(async (content) => {
  const picture = new Image();
  picture.alt = fileName;
  picture.src = URL.createObjectURL(new Blob([content]));
  await picture.decode();
  root.append(picture);
});
