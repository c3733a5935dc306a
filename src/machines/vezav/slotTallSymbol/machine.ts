import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';

export const TallSymbolConstants = {
  SOCIAL_JACKPOT_BONUS_ICON: 10,
  SOCIAL_JACKPOT: 'TALL_SYMBOL_MEGA_JACKPOT',
} as const;
const { SOCIAL_JACKPOT_BONUS_ICON, SOCIAL_JACKPOT } = TallSymbolConstants;

export class TallSymbolSlotParams extends kit.Slot144SlotParams {
  constructor() {
    super();
    this.bonusIcons.push(new kit.IconDescr(SOCIAL_JACKPOT_BONUS_ICON));
  }
}

export class TallSymbolModule extends kit.StandardSlotModule {
  protected override readonly slotParams = TallSymbolSlotParams;

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(
      new kit.SocialJackpotStartResponsePanelModule(
        kit.NamedJackpot.Mega,
        SOCIAL_JACKPOT,
        kit.JackpotItemStructureType.Counting,
        kit.SocialJackpotInstanceIds.MEGA_HOLDN_RESPIN_ID,
      ),
    );
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerSlot144Landings(builder, 1, SOCIAL_JACKPOT_BONUS_ICON, 2);
    builder.registerType(kit.UpperIconsDrawOrderComponent, [1, SOCIAL_JACKPOT_BONUS_ICON]);
  }
}

export class TallSymbolBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const list = kit.SlotComponentsExtensions.addLandingComponents(this.withCommonEdits())
      .insertAfter(kit.UpperIconsDrawOrderComponent, kit.FreeSpinsStartPopupComponent)
      .insertChain(
        kit.TouchAreaComponent,
        kit.TotalWinComponent,
        kit.FreeSpinSoundSwitcher,
        kit.FreeSpinsSceneSwitcher,
      );
    kit.SlotComponentsExtensions.addSocialJackpotComponents(list, SOCIAL_JACKPOT);
  }
}

export const machine: kit.Machine = { module: TallSymbolModule, bootstrapper: TallSymbolBootstrapper };
