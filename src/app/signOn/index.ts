export const testSSO = async (): Promise<boolean> => false;
