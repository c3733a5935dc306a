import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { PickBonusGame } from '../../bonus/minigame/games/pick/PickBonusGame';
import { ChestTreasureBonusGame } from '../../bonus/minigame/games/rounds/ChestTreasureBonusGame';
import { WheelPickBonusGame } from '../../bonus/minigame/games/wheels/wheelGames';
import { ProgressiveBonusComponent, registerMiniGames } from '../../bonus/minigame/ProgressiveBonusComponent';
import * as kit from '../../kit';
import { Slot185FeatureActivationFactory } from './activation';
import { Slot185DropsPanel, Slot185FirstExtraComponent } from './components';
import { dropIcon } from './Slot185.scene';

export class Slot185IconEnumerator extends kit.DefaultIconEnumerator {}

export class Slot185SlotParams extends kit.StandardSlotParams {
  override lineCount = 3;

  override createIconEnumerator() {
    return new Slot185IconEnumerator(this.reelCount, this.lineCount);
  }
}

export class Slot185Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot185SlotParams;

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, kit.IdleToBonusStateMachineBehavior);
  }

  protected override registerBonus(builder: ContainerBuilder) {
    registerMiniGames(builder, PickBonusGame, ChestTreasureBonusGame, WheelPickBonusGame);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
    builder.registerType(kit.UpperIconsDrawOrderComponent, [1, dropIcon]);
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.PuzzleProgressModule());
    builder.registerType(Slot185DropsPanel).as(kit.PuzzleProgressPanel);
    builder.registerType(Slot185FeatureActivationFactory).as(kit.PuzzleProgressFeatureActivationFactory);
  }
}

export class Slot185Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const list = kit.SlotComponentsExtensions.addLandingComponents(this.withCommonEdits())
      .insertAfter(kit.UpperIconsDrawOrderComponent, kit.FreeSpinsStartPopupComponent)
      .replaceComponent(kit.InGameBonusComponent, ProgressiveBonusComponent);
    for (const component of [
      kit.TotalWinComponent,
      kit.FreeSpinSoundSwitcher,
      kit.FreeSpinsSceneSwitcher,
      kit.PuzzleProgressPanelComponent,
      Slot185FirstExtraComponent,
      kit.SlotStartSoundComponent,
      kit.RandomWinSoundComponent,
    ]) {
      list.insertBefore(component, kit.RegularSpinComponent);
    }
  }
}

export const machine: kit.Machine = { module: Slot185Module, bootstrapper: Slot185Bootstrapper };
