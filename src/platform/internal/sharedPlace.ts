/** A place that several may hold at a time: the newest counts, and when it lets go, the one before comes back. */
export class SharedPlace<Holder> {
  private readonly holders: { held: Holder }[] = [];

  /** `onChange` hears who counts by now. */
  constructor(private readonly onChange: (newest: Holder | undefined) => void = () => undefined) {}

  get newest(): Holder | undefined {
    return this.holders.at(-1)?.held;
  }

  /** The result lets go. */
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
