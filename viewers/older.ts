// Phones without an app store cannot update their web view. Versions before Chromium 86 lack these functions.
Element.prototype.replaceChildren ??= function (this: Element, ...nodes: (Node | string)[]) {
  this.textContent = '';
  this.append(...nodes);
};

/** Without weak references, unused objects stay in memory until the page is closed. */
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
