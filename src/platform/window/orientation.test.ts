import { orientationWishes } from '../internal/orientationWishes';

it('holds the newest lock and returns to the one before', () => {
  const turned: string[] = [];
  const { lockPortrait, lockLandscape, unlock } = orientationWishes((wish) => turned.push(wish));
  const client = lockPortrait();
  const signature = lockLandscape();
  const camera = unlock();
  signature();
  signature();
  camera();
  client();
  expect(turned).toEqual(['PORTRAIT', 'LANDSCAPE', 'any', 'PORTRAIT', 'any']);
});
