import { answers, ErrorCodes, type Player, playerState, refuse } from '#standin/answers';
import { SkuId } from '../../enums/SkuId';
import { coins, grantedOf, grantReward } from '../rewards/BundlesApi.standin';
import { Vault2Api } from './Vault2Api';

const SEED = 100_000;
const CAP = 2_000_000;

/** Bets add to its `balance`. */
export const vault = playerState('vault', () => ({ balance: 4 * SEED, opened: 0 }));

function describeVault(player: Player) {
  const balance = Math.min(player.state(vault).balance, CAP);
  return { balance, cap: CAP, capReached: balance === CAP };
}

export default answers(Vault2Api, {
  getInfoAsync: (_fields, player) => describeVault(player),
  openAsync: (_fields, player) => {
    const state = player.state(vault);
    if (state.opened >= grantedOf(player, SkuId.Vault2Break)) refuse(ErrorCodes.CONFLICT, 'the vault is not paid for');
    const rewards = [grantReward(player, coins(describeVault(player).balance))];
    state.opened++;
    state.balance = SEED;
    return { rewards, info: describeVault(player) };
  },
});
