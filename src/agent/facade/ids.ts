const randomHex = () => Math.random().toString(16).slice(2);

/** An id from time and chance, as the service expects it of this app. */
export const idFactory = () => `ga_android_${Date.now()}_${randomHex()}`;
export const actionIdFactory = () => `ic_android_${Date.now()}_${randomHex()}`;
export const visitIdFactory = () => `venue_${Date.now()}_${randomHex()}`;

export const isoNow = () => new Date().toISOString();
