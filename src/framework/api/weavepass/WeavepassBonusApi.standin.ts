import { answers, type Player } from '#standin/answers';
import { NewUserBonusType } from '../../enums/NewUserBonusType';
import { createBonus } from '../bonus/NewBonusServiceApi.standin';
import { coins } from '../rewards/BundlesApi.standin';
import { WeavepassBonusApi } from './WeavepassBonusApi';

const bonusAmount = 500_000;

export const rewardConnecting = (player: Player) =>
  createBonus(player, NewUserBonusType.WeavepassConnect, [coins(bonusAmount)], {
    additionalData: { senderName: 'Weavepass', messageTemplate: 'Thank you for connecting!' },
  });

export default answers(WeavepassBonusApi, { getAmountAsync: () => ({ bonusAmount }) });
