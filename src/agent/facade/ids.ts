const randomHex = () => Math.random().toString(16).slice(2);

/** Ids made of the time and a random number, in the form that the service expects from this app. */
export const idFactory = () => `ga_android_${Date.now()}_${randomHex()}`;
export const actionIdFactory = () => `ic_android_${Date.now()}_${randomHex()}`;
export const visitIdFactory = () => `venue_${Date.now()}_${randomHex()}`;

export const isoNow = () => new Date().toISOString();
