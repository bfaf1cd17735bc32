const held = new Set<string>();

/** Reserves a name for this window until the result is called. Returns nothing while another open window has it. */
export const lockName = async (name: string): Promise<(() => void) | undefined> => {
  if (held.has(name)) return undefined;
  held.add(name);
  return () => held.delete(name);
};

/** The names that open windows have reserved. A phone has only one window. */
export const lockedNames = async (): Promise<readonly string[]> => [...held];
