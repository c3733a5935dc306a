import { averagePrize, type Rule } from '../Rule';

/** Now and then a spin wins a share of the jackpot that all players fill. */
export function socialJackpot({ every = 40, jackpotId = 0 } = {}): Rule {
  const rule: Rule = {
    name: 'socialJackpot',
    says: 'Any spin may win a share of the jackpot that all players fill',
    every,
    share: 0.1,
    settle(spin, isDue) {
      if (!isDue) return;
      const bonus = { jackpotId, winAmount: Math.round(averagePrize(rule, spin)) };
      spin.addWin(bonus.winAmount);
      spin.addFeature('COMMUNAL_JACKPOT_BONUS', bonus);
      spin.beside.communalJackpotsBonusModel = [bonus];
    },
  };
  return rule;
}
