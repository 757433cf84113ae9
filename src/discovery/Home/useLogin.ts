import { member } from '../../shell/member';
import { useAppSelector } from '../../shell/store';

/**
 * Returns whether a member is signed in. The token counts too, since `Home.login` comes only with the next
 * list.
 */
export const useLogin = () => useAppSelector(({ Home }) => Home.login) || !!member.token;
