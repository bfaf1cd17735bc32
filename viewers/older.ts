// Phones without an app store keep the web view with which they were sold. Those before Chromium 86 lack these.
Element.prototype.replaceChildren ??= function (this: Element, ...nodes: (Node | string)[]) {
  this.textContent = '';
  this.append(...nodes);
};

/** What nobody needs any more then stays in memory until the page goes. */
class Held<Target extends WeakKey> {
  constructor(private readonly target: Target) {}
  deref = () => this.target;
}
class NoRegistry {
  register = () => undefined;
  unregister = () => false;
}
globalThis.WeakRef ??= Held as unknown as WeakRefConstructor;
globalThis.FinalizationRegistry ??= NoRegistry as unknown as FinalizationRegistryConstructor;
