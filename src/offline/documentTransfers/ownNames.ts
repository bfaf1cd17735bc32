interface Named {
  name?: string;
  /** Bytes. */
  length?: number;
}

/**
 * A folder keeps one file of a name, and some devices call every photo "image.jpg". What is another file than the one
 * of its name gets a number.
 */
export function withOwnNames<File extends Named>(files: readonly File[], present: readonly Named[]): File[] {
  const known = [...present];
  return files.map((file) => {
    const { name: given = '', length } = file;
    const isTaken = (name: string) => known.some((one) => one.name === name && one.length !== length);
    let name = given;
    for (let number = 1; isTaken(name); number++) name = given.replace(/(\.[^.]*)?$/, `(${number})$1`);
    // Files that are chosen together are never the same.
    known.push({ name });
    return { ...file, name };
  });
}
