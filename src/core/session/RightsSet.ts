/** The user's rights for one type of record. */
export class RightsSet<T = string> {
  constructor(readonly items: readonly T[] = []) {}

  get size(): number {
    return this.items.length;
  }

  contains(right: T): boolean {
    return this.items.includes(right);
  }
}
