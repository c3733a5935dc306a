import { enumTools } from '#core/records/enumTools';

/** Features that the user info tells of. */
export enum UserInfoUserFeatureType {
  XpMultiplier,
}
export const UserInfoUserFeatureTypeTools = enumTools('UserInfoUserFeatureType', UserInfoUserFeatureType, {
  XpMultiplier: 'XP_MULTIPLIER',
});
