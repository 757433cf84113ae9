import { member } from './member';

/** The bearer token of the signed-in member. */
export const UserToken = {
  get token() {
    return member.token;
  },
  /** An empty token signs the member out on this device. */
  setToken: (token: string | null | undefined): void =>
    void (token ? member.renew(token) : member.leave()).catch(console.warn),
};
