import { enumTools } from '#core/records/enumTools';

/** The service that granted a reward. */
export enum RewardSourceService {
  PROGRESSION_PATH_REWARD,
  POWER_CHASE,
  COLLECTIBLES_BINGO,
  STAR_SHOP_SERVICE,
  ZOVODI_CHAPTER_REWARD,
  WHEEL_SERVICE,
  UNKNOWN,
}
export const RewardSourceServiceTools = enumTools('RewardSourceService', RewardSourceService, {
  WHEEL_SERVICE: 'WHEEL-SERVICE',
});
