import { type ComponentType, useEffect, useState } from 'react';
import { View } from 'react-native';
import { logError } from '#/core/log';
import { hasAppGalleryAuthority } from '#/rights/predicates/availability';

/** Space at the end of a home page, so that the floating camera button doesn't cover the last apps. */
export const QRNAppGalleryFooterView = () => <View style={{ height: hasAppGalleryAuthority() ? 36 : 16 }} />;

/** The camera button of a home page. Its code is loaded after the apps are shown. */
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
