/** Which stored answers are not good enough any more: all whose names begin in some way, each until it was given anew. */
export class Renewals {
  private readonly begun = new Map<string, Set<string>>();

  begin(start: string): void {
    this.begun.set(start, new Set());
  }

  isDue(name: string): boolean {
    return [...this.begun].some(([start, answered]) => name.startsWith(start) && !answered.has(name));
  }

  /** To be called before asking; the result notes the answer. What changes meanwhile may not be in that. */
  ask(): (name: string) => void {
    const before = [...this.begun.values()];
    return (name) => {
      for (const answered of before) answered.add(name);
    };
  }
}
