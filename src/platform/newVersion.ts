/** An installed app contains all of its code, so a new version can't make parts of it unavailable. */
export const offerNewVersion = async (): Promise<boolean> => false;
