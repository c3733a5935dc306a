import { inject } from '#core/di/inject';
import { ExternalBonusGameType, ExternalBonusGameTypeTools } from '#framework/enums/ExternalBonusGameType';
import { IBenefitIconsUiControlFactory } from './BenefitIconsUiControlFactory';
import { ExternalBonusGameBenefitLocation } from './benefitInfos';
import type { IExternalBonusGameBenefitsProvider } from './benefitSources';
import { bonusGameLooks, type BonusGameName } from './bonusGameLooks';

/** Shows a bonus game that comes with a purchase by its own name and picture. */
export class ExternalBonusGameBenefitsProvider implements IExternalBonusGameBenefitsProvider {
  private readonly icons = inject(IBenefitIconsUiControlFactory);

  async getIconAsync(gameType: ExternalBonusGameType, location: ExternalBonusGameBenefitLocation) {
    if (gameType === ExternalBonusGameType.Undefined) return undefined;
    const isBig = location === ExternalBonusGameBenefitLocation.SuccessfulPurchasePopupItem;
    return this.icons.getBenefitUiControlInternal(ExternalBonusGameTypeTools.toString(gameType), 0, isBig);
  }

  async getTextAsync(gameType: ExternalBonusGameType) {
    if (gameType === ExternalBonusGameType.Undefined) return [];
    const [name, , amount = ''] = bonusGameLooks[ExternalBonusGameTypeTools.toString(gameType) as BonusGameName];
    return [name, amount, ''];
  }
}
