/** Tracks outdated cached replies. `begin` marks all whose names start with `start`, each until it is reloaded. */
export class Renewals {
  private readonly begun = new Map<string, Set<string>>();

  begin(start: string): void {
    this.begun.set(start, new Set());
  }

  isDue(name: string): boolean {
    return [...this.begun].some(([start, answered]) => name.startsWith(start) && !answered.has(name));
  }

  /** Call this before a request, and the result with its reply. Marks set in between stay: the reply may be too old. */
  ask(): (name: string) => void {
    const before = [...this.begun.values()];
    return (name) => {
      for (const answered of before) answered.add(name);
    };
  }
}
