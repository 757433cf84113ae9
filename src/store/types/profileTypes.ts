/**
 * The string of `GET_PROFILE_DATA` ends in 'LOAD', unlike its key.
 */
export const profileTypes = {
  GET_PROFILE_DATA: 'kinmora_rn/profile/LOAD',
  REGISTER_UI_JH_NEED: 'kinmora_rn/profile/REGISTER_UI_JH_NEED',
  BUSINESS_ASSET_UPLOAD: 'kinmora_rn/profile/BUSINESS_ASSET_UPLOAD',
};
