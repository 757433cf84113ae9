/** Names the sources that this build was made of; the build script sets it. */
export const BUILD_REVISION = process.env.EXPO_PUBLIC_BUILD_REVISION ?? '0000000000+local';
