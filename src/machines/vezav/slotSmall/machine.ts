import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { PickBonusGame } from '../../bonus/minigame/games/pick/PickBonusGame';
import { ProgressiveBonusComponent, registerMiniGames } from '../../bonus/minigame/ProgressiveBonusComponent';
import * as kit from '../../kit';

export class SmallMachineSlotParams extends kit.StandardSlotParams {
  override bonusIcons = [new kit.IconDescr(10)];
}

/** The mouse announces every good spin. */
export class SmallMachineFeatureComponent extends kit.GoodFortuneAnimationComponent {
  constructor() {
    super(100);
  }
}

export class SmallMachineModule extends kit.StandardSlotModule {
  protected override readonly slotParams = SmallMachineSlotParams;

  protected override registerBonus(builder: ContainerBuilder) {
    registerMiniGames(builder, PickBonusGame);
    builder.registerType(ProgressiveBonusComponent).as(kit.ISlotComponent);
  }
}

export class SmallMachineBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .insertBefore(SmallMachineFeatureComponent, kit.FooterEventsComponent)
      .addComponents(
        kit.RandomWinSoundComponent,
        kit.SlotStartSoundComponent,
        kit.TotalWinComponent,
        kit.FreeSpinsSceneSwitcher,
        kit.FreeSpinSoundSwitcher,
      );
  }
}

export const machine: kit.Machine = { module: SmallMachineModule, bootstrapper: SmallMachineBootstrapper };
