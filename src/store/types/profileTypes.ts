export const profileTypes = { GET_PROFILE_DATA: 'kinmora_rn/profile/LOAD' };
