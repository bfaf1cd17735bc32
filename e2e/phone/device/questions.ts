/** How long the user takes to answer a question, in milliseconds. */
const THOUGHT = 3000;

/**
 * The permission questions of Android, of which only one can be open. If two packages ask at the same time, neither
 * gets an answer. A permission that the project does not declare is refused without a question.
 */
export const makeQuestions = (declared: string[]) => {
  const allowed = new Set<string>();
  let isOpen = false;
  const ask = async (names: string[]): Promise<void> => {
    if (isOpen) {
      console.error(`Asked for ${names} while another question stands open: nobody gets an answer.`);
      await new Promise(() => undefined);
    }
    isOpen = true;
    await new Promise((done) => setTimeout(done, THOUGHT));
    isOpen = false;
    for (const name of names) if (declared.includes(name)) allowed.add(name);
  };
  const isAllowed = (name: string) => allowed.has(name);
  const answerTo = (name: string) => (isAllowed(name) ? 'granted' : 'never_ask_again');
  const askForMissing = async (names: string[]) => {
    const missing = names.filter((name) => !isAllowed(name));
    if (missing.length) await ask(missing);
  };

  return {
    isAllowed,
    /** Expo's packages open the system's window even if the permission was granted before. */
    ask: async (names: string[]): Promise<boolean> => {
      if (names.every(isAllowed)) console.error(`Left for a moment to ask for ${names}, which is allowed.`);
      await ask(names);
      return names.every(isAllowed);
    },
    PermissionsAndroid: {
      checkPermission: async (name: string) => isAllowed(name),
      shouldShowRequestPermissionRationale: async () => false,
      requestPermission: async (name: string) => {
        await askForMissing([name]);
        return answerTo(name);
      },
      requestMultiplePermissions: async (names: string[]) => {
        await askForMissing(names);
        return Object.fromEntries(names.map((name) => [name, answerTo(name)]));
      },
    },
  };
};

export type Questions = ReturnType<typeof makeQuestions>;
