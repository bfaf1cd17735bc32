import { lazy } from 'react';
import type { AnyComponent } from '#/core/registry';

/** React asks a promise only once; this one has its answer at once, so that nothing suspends. */
const ready = <T>(value: T) => ({ then: (done: (value: T) => void) => done(value) }) as Promise<T>;

/**
 * Pages and views that load as one piece of code, when the first of them is drawn. From then on all of them draw at
 * once: a page whose sections come from here does not flicker while it is built.
 */
export function lazyParts<Parts extends Record<string, unknown>>(load: () => Promise<Parts>) {
  let parts: Parts | undefined;
  const loaded = async () => {
    parts = await load();
    return parts;
  };
  return (name: keyof Parts & string): AnyComponent => {
    const pick = (from: Parts) => ({ default: from[name] as AnyComponent });
    return lazy(() => (parts ? ready(pick(parts)) : loaded().then(pick)));
  };
}
