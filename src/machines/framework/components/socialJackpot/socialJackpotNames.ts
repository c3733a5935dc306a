/** The names under which the services of a machine's social jackpot are registered. */
export const SocialJackpotConstants = {
  SLOT_305_MEGA_JACKPOT: 'SLOT_305_MEGA_JACKPOT',
  SLOT_317_MEGA_JACKPOT: 'SLOT_317_MEGA_JACKPOT',
  SLOT_330_MEGA_JACKPOT: 'SLOT_330_MEGA_JACKPOT',
  SLOT_336_MEGA_JACKPOT: 'SLOT_336_MEGA_JACKPOT',
  SLOT_340_MEGA_JACKPOT: 'SLOT_340_MEGA_JACKPOT',
  SLOT_343_SUPER_JACKPOT: 'SLOT_343_SUPER_JACKPOT',
  SLOT_349_MEGA_JACKPOT: 'SLOT_349_MEGA_JACKPOT',
  SLOT_360_MEGA_JACKPOT: 'SLOT_360_MEGA_JACKPOT',
  SLOT_363_MEGA_JACKPOT: 'SLOT_363_MEGA_JACKPOT',
  SLOT_364_MEGA_JACKPOT: 'SLOT_364_MEGA_JACKPOT',
  SLOT_372_SUPER_JACKPOT: 'SLOT_372_SUPER_JACKPOT',
} as const;

export const SocialJackpotInstanceIds = { MEGA_HOLDN_RESPIN_ID: 'MEGA_HOLDN_RESPIN' } as const;

export class SocialJackpotNodeIds {
  rootNodeId = 'social_jackpot';
  playerNameTextNodeId = 'player_name_txt';
  amountTextNodeId = 'social_jackpot_txt';
  nameTextNodeId = 'social_jackpot_name_txt';
}

export class SocialJackpotAnimationStates {
  myWinAnimationStateId = 'win';
  anotherUserWinAnimationStateId = 'otherwin';
  anotherUserNoNameWinAnimationStateId = 'otherwin_noname';
  increaseJackpotAmountStateId = 'increase';
  decreaseJackpotAmountStateId = 'decrease';
  enableAnticipationStateId = 'anticipation';
  disableAnticipationStateId = 'default';
}
