interface Named {
  name?: string;
  /** In bytes. */
  length?: number;
}

/**
 * A folder keeps only one file of a name, and some devices call every photo "image.jpg". If a different file has the
 * same name, the new one gets a number.
 */
export function withFreeNames<File extends Named>(files: readonly File[], present: readonly Named[]): File[] {
  const known = [...present];
  return files.map((file) => {
    const { name: given = '', length } = file;
    const isTaken = (name: string) => known.some((one) => one.name === name && one.length !== length);
    let name = given;
    for (let number = 1; isTaken(name); number++) name = given.replace(/(\.[^.]*)?$/, `(${number})$1`);
    // Files that are selected together are never the same.
    known.push({ name });
    return { ...file, name };
  });
}
