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
      // Without network the code cannot be fetched; the next try may do better.
      loading = undefined;
      throw error;
    }
  };
  return (name: keyof Parts & string): AnyComponent =>
    function Part(props: object) {
      loading ??= loaded();
      const View = (parts ?? use(loading))[name] as AnyComponent;
      return <View {...props} />;
    };
}
