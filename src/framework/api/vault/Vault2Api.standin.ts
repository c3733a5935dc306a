import { answers, ErrorCodes, type Player, playerState, refuse } from '#standin/answers';
import { SkuId } from '../../enums/SkuId';
import { coins, grantedOf, grantReward } from '../rewards/BundlesApi.standin';
import { Vault2Api } from './Vault2Api';

const SEED = 100_000;
export const CAP = 2_000_000;

/** Bets add to its `balance`. */
export const vault = playerState('vault', () => ({ balance: 4 * SEED, opened: 0, superSizedMultiplier: 0 }));

function describeVault(player: Player) {
  const balance = Math.min(player.state(vault).balance, CAP);
  const { opened, superSizedMultiplier } = player.state(vault);
  const isPurchased = opened < grantedOf(player, SkuId.Vault2Break);
  return { balance, cap: CAP, capReached: balance === CAP, superSizedMultiplier, isPurchased };
}

export default answers(Vault2Api, {
  getInfoAsync: (_fields, player) => describeVault(player),
  openAsync: (_fields, player) => {
    const state = player.state(vault);
    const { balance, isPurchased } = describeVault(player);
    if (!isPurchased) refuse(ErrorCodes.CONFLICT, 'the vault is not paid for');
    const rewards = [grantReward(player, coins(Math.round(balance * (state.superSizedMultiplier || 1))))];
    state.opened++;
    state.balance = SEED;
    state.superSizedMultiplier = 0;
    return { rewards, info: describeVault(player) };
  },
});
