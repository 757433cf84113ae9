import { member } from './member';

/** The bearer token of whoever is signed in. */
export const UserToken = {
  get token() {
    return member.token;
  },
  /** An empty value signs out on this device. */
  setToken: (token: string | null | undefined): void =>
    void (token ? member.renew(token) : member.leave()).catch(console.warn),
};
