import { type ComponentType, useEffect, useState } from 'react';
import { View } from 'react-native';
import { logError } from '#/core/log';
import { hasAppGalleryAuthority } from '#/rights/predicates/availability';

/** Leaves the last apps of a home page free of the button that floats over them. */
export const QRNAppGalleryFooterView = () => <View style={{ height: hasAppGalleryAuthority() ? 36 : 16 }} />;

/** A home page's way to photos for the client's own album. Its code comes after the apps are there. */
export function QRNAppGalleryFloatCreateView({ moduleCode }: { moduleCode?: string }) {
  const isWanted = Boolean(moduleCode) || hasAppGalleryAuthority();
  const [Button, setButton] = useState<ComponentType>();
  useEffect(() => {
    if (!isWanted) return;
    import('./FloatingCamera').then(
      ({ FloatingCamera }) => setButton(() => FloatingCamera),
      (error) => logError('the album button', error),
    );
  }, [isWanted]);
  return isWanted && Button ? <Button /> : null;
}
