import { use } from 'react';
import type { AnyComponent } from '#/core/registry';

/**
 * Pages and views that load as one piece of code, when the first of them is drawn. From then on all of them draw at
 * once: a page whose sections come from here does not flicker while it is built.
 */
export function lazyParts<Parts extends Record<string, unknown>>(load: () => Promise<Parts>) {
  let parts: Parts | undefined;
  let loading: Promise<Parts> | undefined;
  const loaded = async () => {
    try {
      parts = await load();
      return parts;
    } catch (error) {
      // React still has to hear of the failure from this promise; whoever tries again later gets another one.
      setTimeout(() => {
        loading = undefined;
      }, 1000);
      throw error;
    }
  };
  return (name: keyof Parts & string): AnyComponent =>
    // biome-ignore lint/correctness/noComponentHookFactories: called once for each name, when the registry is made
    function Part(props: object) {
      loading ??= loaded();
      const View = (parts ?? use(loading))[name] as AnyComponent;
      return <View {...props} />;
    };
}
