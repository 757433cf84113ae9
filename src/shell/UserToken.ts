let userToken = '';

/** The bearer token of the signed-in member, in memory; storage keeps it as `user_token`. */
export const UserToken = {
  get token() {
    return userToken;
  },
  /** An empty value clears it; the next store request then asks storage again. */
  setToken(token: string | null | undefined) {
    userToken = token ?? '';
  },
};
