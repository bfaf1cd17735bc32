/*
 * Puts every root component that is registered after `wrapRoots` inside shared gesture, touch and
 * safe-area wrappers, with the overlays as a later sibling of the page so that they are drawn
 * above it. `wrapRoots` replaces `registerComponent` on the shared `AppRegistry`, so it must run
 * before the roots register.
 */
import type { ComponentType } from 'react';
import { AppRegistry, StyleSheet, View } from 'react-native';

import { SafeAreaProvider } from 'react-native-safe-area-context';
import { GestureRoot } from '#/platform/window/GestureRoot';
import { getData } from '#/transport/rest';
import { AppEventView } from '#/widgets/AppEventView';
import { OverlayHost } from '#/widgets/overlay';
import { AppWatermarkView } from '#/widgets/overlay/AppWatermarkView';
import { ToastView } from '#/widgets/overlay/ToastView';
import { TouchGate } from '#/widgets/touches/TouchGate';

const loadWatermarkSetting = async (): Promise<unknown> => {
  const reply = await getData<{ data?: unknown }>('/basis/sysconfig/configs/global_page_watermark');
  // The setting lies two levels deep, and a reply without it gives undefined instead of an error.
  return reply?.data?.data;
};

interface OverlayRootProps {
  root: ComponentType;
  rootProps: object;
}

function AppOverlayRoot({ root: Root, rootProps }: OverlayRootProps) {
  return (
    <GestureRoot style={styles.root}>
      <TouchGate style={styles.root}>
        <SafeAreaProvider>
          <View style={styles.root}>
            <Root {...rootProps} />
          </View>
          <OverlayHost>
            <AppWatermarkView loadSetting={loadWatermarkSetting} />
            <AppEventView />
            <ToastView />
          </OverlayHost>
        </SafeAreaProvider>
      </TouchGate>
    </GestureRoot>
  );
}

type Registry = typeof AppRegistry & { registerComponentWatermark?: typeof AppRegistry.registerComponent };
const registry: Registry = AppRegistry;

/** Wraps every root component in the layer above all pages. It can be called more than once. */
export function wrapRoots() {
  // Kept only on the first call. A second call would otherwise save the replaced function and wrap
  // each root twice.
  registry.registerComponentWatermark ??= registry.registerComponent.bind(registry);
  const register = registry.registerComponentWatermark;
  registry.registerComponent = (name, provider, section) => {
    // Resolves the root once, at registration and not at the first render.
    const root: ComponentType = provider();
    return register(name, () => (rootProps: object) => <AppOverlayRoot root={root} rootProps={rootProps} />, section);
  };
}

const styles = StyleSheet.create({ root: { flex: 1 } });
