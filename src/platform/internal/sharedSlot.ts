/** A slot with several holders at a time. The newest applies; when it is released, the one before applies again. */
export class SharedSlot<Holder> {
  private readonly holders: { held: Holder }[] = [];

  /** `onChange` is called with the holder that now applies. */
  constructor(private readonly onChange: (newest: Holder | undefined) => void = () => undefined) {}

  get newest(): Holder | undefined {
    return this.holders.at(-1)?.held;
  }

  /** Returns the function that releases the slot. */
  hold(held: Holder): () => void {
    const holder = { held };
    this.holders.push(holder);
    this.onChange(held);
    return () => {
      const place = this.holders.indexOf(holder);
      if (place < 0) return;
      this.holders.splice(place, 1);
      if (place === this.holders.length) this.onChange(this.newest);
    };
  }
}
