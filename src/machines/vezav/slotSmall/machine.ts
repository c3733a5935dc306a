import { type ContainerBuilder } from '#core/di/ContainerBuilder';
import { PickBonusGame } from '../../bonus/minigame/games/pick/PickBonusGame';
import { ProgressiveBonusComponent, registerMiniGames } from '../../bonus/minigame/ProgressiveBonusComponent';
import { GoodFortuneAnimationComponent } from '../../framework/components/goodFortune/GoodFortuneAnimationComponent';
import { ISlotComponent } from '../../framework/core/components/ISlotComponent';
import { IconDescr, StandardSlotParams } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { FooterEventsComponent } from '../../framework/screen/footer/FooterEventsComponent';
import { TotalWinComponent } from '../../framework/screen/footer/totalWinComponents';
import { FreeSpinsSceneSwitcher } from '../../framework/wins/mystery/sceneSwitchers';
import { FreeSpinSoundSwitcher } from '../../framework/wins/sounds/soundSwitchers';
import { SlotStartSoundComponent } from '../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { WildActivatorComponent } from '../../framework/wins/wilds/WildActivatorComponent';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';

export class SmallMachineSlotParams extends StandardSlotParams {
  override bonusIcons = [new IconDescr(10)];
}

/** The mouse announces every good spin. */
export class SmallMachineFeatureComponent extends GoodFortuneAnimationComponent {
  constructor() {
    super(100);
  }
}

export class SmallMachineModule extends StandardSlotModule {
  protected override readonly slotParams = SmallMachineSlotParams;

  protected override registerBonus(builder: ContainerBuilder) {
    registerMiniGames(builder, PickBonusGame);
    builder.registerType(ProgressiveBonusComponent).as(ISlotComponent);
  }
}

export class SmallMachineBootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(WildActivatorComponent)
      .insertBefore(SmallMachineFeatureComponent, FooterEventsComponent)
      .addComponents(
        RandomWinSoundComponent,
        SlotStartSoundComponent,
        TotalWinComponent,
        FreeSpinsSceneSwitcher,
        FreeSpinSoundSwitcher,
      );
  }
}

export const machine: Machine = { module: SmallMachineModule, bootstrapper: SmallMachineBootstrapper };
