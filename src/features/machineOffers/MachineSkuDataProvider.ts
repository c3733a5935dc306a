import { inject } from '#core/di/inject';
import { BaseGameSkuBenefitInfo, MachineFreeSpinsBenefitInfo } from '#framework/api/rewards/describedRewards';
import { BaseGameSkuData, MachineFreeSpinsSkuData } from '#framework/api/rewards/skuData';
import { SkuId } from '#framework/enums/SkuId';
import { SkuDataProviderBase } from '../common/rewards/SkuDataProviderBase';
import { BaseGameSkuBenefitFactory, MachineOfferArt } from './BaseGameSkuProvider';

/** Gives the rewards reader the label and the bet of a package of spins. */
export class MachineSkuDataProvider extends SkuDataProviderBase {
  readonly targetSkuIds = [SkuId.BaseGameSku, SkuId.MachineFreeSpins];
  private readonly benefits = inject(BaseGameSkuBenefitFactory);
  private readonly art = new MachineOfferArt();

  async getInfoAsync(skuId: SkuId, skuDatas: readonly unknown[]) {
    const infos = await Promise.all<object | undefined>(
      skuId === SkuId.BaseGameSku
        ? this.convertToType(BaseGameSkuData, skuDatas).map(async (data) => data && this.describeBaseGameAsync(data))
        : this.convertToType(MachineFreeSpinsSkuData, skuDatas).map(
            async (data) => data && this.describeFreeSpinsAsync(data),
          ),
    );
    return new Map(skuDatas.map((data, index) => [data, infos[index]]));
  }

  private async describeBaseGameAsync(data: BaseGameSkuData) {
    const { spinAmount } = data;
    return (await this.benefits.getBenefitAsync(data)) ?? Object.assign(new BaseGameSkuBenefitInfo(), { spinAmount });
  }

  private async describeFreeSpinsAsync({ assetId, betBase: betValue, spinAmount }: MachineFreeSpinsSkuData) {
    const { machineLabel, benefitIconUrl, benefitWidgetUrl } = (await this.art.getAssetsAsync(assetId)) ?? {};
    return Object.assign(new MachineFreeSpinsBenefitInfo(), {
      machineLabel,
      benefitIconUrl,
      benefitWidgetUrl,
      betValue,
      spinAmount,
    });
  }
}
