const held = new Set<string>();

/** Takes a name for this window, which lets go of it by the result; nothing while a living window has it. */
export const holdName = async (name: string): Promise<(() => void) | undefined> => {
  if (held.has(name)) return undefined;
  held.add(name);
  return () => held.delete(name);
};

/** The names that living windows hold. A phone has one window. */
export const heldNames = async (): Promise<readonly string[]> => [...held];
