import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { PickBonusGame } from '../../bonus/minigame/games/pick/PickBonusGame';
import { ProgressiveBonusComponent, registerMiniGames } from '../../bonus/minigame/ProgressiveBonusComponent';
import * as kit from '../../kit';
import { Slot196RandomWildComponent } from './Slot196RandomWildComponent';
import { bonusIcon, jackpotNames, jackpotProgressiveIds, randomWild, Slot215Config, wild } from './Slot215Config';

export class Slot215SlotParams extends kit.StandardSlotParams {
  override wildIcons = [wild, randomWild].map((id) => new kit.IconDescr(id));
  override bonusIcons = [new kit.IconDescr(bonusIcon)];
}

/** The bonus icons stand on every other reel. */
export class Slot215BonusLandingAnimator extends kit.ConditionalLandingAnimator {
  override createMaxIconsOnReels() {
    return [1, 0, 1, 0, 1];
  }
}
export class Slot215BonusLandingAnimatorComponent extends kit.MultiEngineLandingAnimatorComponent<Slot215BonusLandingAnimator> {}

export class Slot215Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot215SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot215Config);
    builder.register(kit.RandomWildConfig, (scope) => scope.resolve(Slot215Config).randomWild);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerBonus(builder: ContainerBuilder) {
    registerMiniGames(builder, PickBonusGame);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(jackpotNames, jackpotProgressiveIds));
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
    builder.registerType(kit.IconAnimationsComponent, [1, bonusIcon, randomWild], 'anim', [kit.LANDING_ANIMATION]);
    builder
      .registerType(Slot215BonusLandingAnimatorComponent, Slot215BonusLandingAnimator, [0], false, [bonusIcon])
      .as(kit.ILandingCalculatorFactory);
  }
}

export class Slot215Bootstrapper extends kit.ClassicSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .replaceComponent(kit.InGameBonusComponent, ProgressiveBonusComponent)
      .addComponents(kit.RandomWinSoundComponent, kit.SlotStartSoundComponent, kit.JackpotWinComponent)
      .addComponent(kit.JackpotPanelComponent, [jackpotProgressiveIds])
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .addComponents(
        kit.IconAnimationsComponent,
        kit.LandingAnimatorsComponent,
        Slot196RandomWildComponent,
        kit.TotalWinComponent,
        kit.FreeSpinsSceneSwitcher,
        kit.FreeSpinsSoundsComponent,
        kit.DenominationTooltipComponent,
      );
  }
}

export const machine: kit.Machine = { module: Slot215Module, bootstrapper: Slot215Bootstrapper };
