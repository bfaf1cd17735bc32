import { render } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { OverlayHost } from './OverlayHost';

const metrics = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, left: 0, right: 0, bottom: 0 } };

/** Renders a page below the overlays, as the root does. `above` is shown over all of them. */
export const renderOverlays = (above?: ReactNode, page?: ReactNode) =>
  render(
    <SafeAreaProvider initialMetrics={metrics}>
      {page}
      <OverlayHost>{above}</OverlayHost>
    </SafeAreaProvider>,
  );
