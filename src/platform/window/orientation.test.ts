/*
 * Records the wishes passed to the callback instead of turning a screen.
 */
import { orientationWishes } from '../internal/orientationWishes';

it('applies the newest lock, and the previous one after its release', () => {
  const turned: string[] = [];
  const { lockPortrait, lockLandscape, unlock } = orientationWishes((wish) => turned.push(wish));
  const client = lockPortrait();
  const signature = lockLandscape();
  const camera = unlock();
  // A newer wish is in force, so releasing this one, even twice, turns nothing.
  signature();
  signature();
  camera();
  client();
  expect(turned).toEqual(['PORTRAIT', 'LANDSCAPE', 'any', 'PORTRAIT', 'any']);
});
