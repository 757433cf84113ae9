import { member } from '../../shell/member';
import { useAppSelector } from '../../shell/store';

/** Whether a member is signed in. Right after the sign-in the list that says so is still on its way. */
export const useLogin = () => useAppSelector(({ Home }) => Home.login) || !!member.token;
