import { list } from '#core/records/fields';
import { BetRangePackagesDto } from '../lobby/machineRecords';
import { get, orNone, restApi } from '../pipeline/restApi';

export class RewardsOfBundleType {
  packagesForBet = list(BetRangePackagesDto, []);
}

export class RewardRulesApi extends restApi('RewardRules', {
  /** What a rule gives for each bet in one machine. */
  getRewardsOfBundleTypeAsync: orNone(
    get('rewards-of-bundle-type', RewardsOfBundleType, (ruleId: number, gameSubTypeId: number) => ({
      ruleId,
      gameSubTypeId,
    })),
  ),
}) {}
export { RewardRulesApi as IRewardRulesApiService };
