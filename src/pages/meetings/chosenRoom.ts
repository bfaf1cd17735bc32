/**
 * The room that the user has just chosen to enter on a page of the client. Links, messages and web modules can open the
 * page of any room, too; there he is asked before anybody sees or hears him.
 */
let chosen: string | undefined;

export const chooseRoom = (roomId: string): void => {
  chosen = roomId;
};

/** Whether it is this one. A choice counts for one visit. */
export const takeChoice = (roomId: string): boolean => {
  const isMeant = chosen === roomId;
  chosen = undefined;
  return isMeant;
};
