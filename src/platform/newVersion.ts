/** The code of an installed app is all there. */
export const offerNewVersion = async (): Promise<boolean> => false;
