/**
 * The room that the user has just chosen to enter. Links, messages and web modules can open the page of any room, too.
 * In that case the page asks before the others see or hear the user.
 */
let chosen: string | undefined;

export const chooseRoom = (roomId: string): void => {
  chosen = roomId;
};

/** Whether the user has chosen this room. A choice is valid for one visit. */
export const consumeChoice = (roomId: string): boolean => {
  const isMeant = chosen === roomId;
  chosen = undefined;
  return isMeant;
};
