/** Remembers outdated cached replies. `mark` adds all whose names start with `start`, each until it is reloaded. */
export class StaleMarks {
  private readonly marked = new Map<string, Set<string>>();

  mark(start: string): void {
    this.marked.set(start, new Set());
  }

  isStale(name: string): boolean {
    return [...this.marked].some(([start, answered]) => name.startsWith(start) && !answered.has(name));
  }

  /** Call this before a request, and the result with its reply. Marks set in between stay: the reply may be too old. */
  startRequest(): (name: string) => void {
    const before = [...this.marked.values()];
    return (name) => {
      for (const answered of before) answered.add(name);
    };
  }
}
