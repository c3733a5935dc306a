import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { registerExternalBonusGames } from '../../bonus/external/BonusGameController';
import { bonus343 } from '../../bonus/further/bonus343';
import * as kit from '../../kit';
import * as freeSpins from './freeSpins';
import { Slot343SpinProgressUiControl, SpinProgressBarComponent } from './honeyBar';
import { Slot343BonusGameController, Slot343JackpotsComponent } from './jackpots';
import { beeIcon, bonusIcon, IBeeIconsConfig, Slot343Config, slot343Jackpots } from './Slot343Config';

const States = kit.GameStateMachineStates;

export class Slot343SlotParams extends kit.StandardSlotParams {
  override bonusIcons = [new kit.IconDescr(bonusIcon)];
  override isCustomFreeSpinsCounter = true;
}

export class Slot343IconModifier extends kit.SpinProgressModifier {}
export class Slot343StatefulSpinRequestor extends kit.PassThroughSpinRequestor {}
export class Slot343SpinRequestorDecorator extends kit.ModifiableDecoratorSpinRequestor {}

export class Slot343Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot343SlotParams;
  /** The name of the machine's social jackpot. */
  protected readonly socialJackpot: string = kit.SocialJackpotConstants.SLOT_343_SUPER_JACKPOT;

  override load(builder: ContainerBuilder) {
    super.load(builder);
    this.registerSounds(builder);
  }

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot343Config);
    builder.register(IBeeIconsConfig, (scope) => scope.resolve(Slot343Config).beeIcons);
    builder.registerType(kit.Slot307ConditionRegistrar).as(kit.IConditionRegistrar);
    builder.registerType(freeSpins.Slot343ScatterComponent).as(kit.ScatterComponent);
    builder.registerType(kit.ProgressByBetDataProvider).asSelf().as(kit.IProgressByBetDataProvider);
    builder
      .registerType(kit.Slot261SpinProgressPanelController, Slot343SpinProgressUiControl)
      .as(kit.ISpinProgressPanelController);
  }

  protected override registerBonus(builder: ContainerBuilder) {
    registerExternalBonusGames(builder, bonus343);
    builder.registerType(Slot343BonusGameController).as(kit.IBonusGameController);
    builder.registerModule(new kit.ExternalBonusGameModule(ExternalBonusGameType.Slot343Bonus));
  }

  protected registerSounds(builder: ContainerBuilder) {
    builder.register(kit.FreeSpinsModeSoundComponent, (scope) => {
      const { superFreeSpinsModeId } = scope.resolve(Slot343Config).modeIdConfig;
      const names = ['free_spins_bg', 'reels_spin', 'respins_music'];
      return new kit.FreeSpinsModeSoundComponent(superFreeSpinsModeId, names);
    });
    builder.registerType(kit.DoubleBetWinSoundComponent);
  }

  protected override registerSpinRequestor(builder: ContainerBuilder) {
    builder.register(kit.IMachineSpinRequestor, (scope) => {
      const requestor = new Slot343StatefulSpinRequestor(scope.resolve(kit.DefaultSpinRequestor));
      return new Slot343SpinRequestorDecorator(requestor, scope.resolve(Slot343IconModifier));
    });
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot343Jackpots));
    builder.registerModule(
      new kit.SocialJackpotStartResponsePanelModule(
        kit.NamedJackpot.Mega,
        this.socialJackpot,
        kit.JackpotItemStructureType.Counting,
        kit.SocialJackpotInstanceIds.MEGA_HOLDN_RESPIN_ID,
      ),
    );
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    kit.registerCashIconValues(builder, [16, 17, 18]);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1], Bonus: [bonusIcon], CashIcons: [beeIcon] });
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    const { Regular, FreeSpin } = kit.WinLineActionType;
    for (const type of [Regular, FreeSpin]) {
      builder.registerType(kit.WinLineActionProvider, type).as(kit.IWinLineActionProvider);
    }
    const way = kit.TransitionIndex.create;
    const { REGULAR_SPIN, IDLE, STOP, FREE_SPIN } = States;
    const regularWay = way(REGULAR_SPIN, IDLE, kit.AnyResponseTransition);
    this.worker(builder, 'REGULAR_WIN_LINES', freeSpins.Slot343RegularWinLinesWorker, regularWay);
    const freeWay = way(STOP, FREE_SPIN, kit.StopToFreeSpin);
    this.worker(builder, 'FREE_SPINS_TOTAL_WIN', freeSpins.Slot343FreeSpinsTotalWinWorker, freeWay);

    builder.registerModule(new kit.FreeSpinPopupsCommonModule());
    builder.registerModule(new kit.SeparateFreeSpinPopupsModule());
    builder.registerType(kit.FreeSpinsStartPopupController, freeSpins.Slot343StartFreeSpinsPopupController);
    builder.registerType(freeSpins.Slot343TotalWinDigitsController).as(freeSpins.ITotalWinDigitsController);
    builder
      .registerType(freeSpins.Slot343FreeSpinsCounterObjectProvider)
      .asSelf()
      .as(kit.IFreeSpinsCounterObjectProvider);
    const start = kit.inSequence(kit.FreeSpinsStartPopupWorker, freeSpins.Slot343CounterShowWorker);
    kit.showInStates(builder, {
      [States.SCATTER]: [kit.onCondition(kit.ConditionConstants.IS_FREE_SPINS, start)],
      [States.FREE_SPIN_RECOVERY]: [freeSpins.Slot343CounterShowWorker],
      [States.FREE_SPIN]: [freeSpins.Slot343CounterUpdateWorker],
      [States.END_OF_FREE_SPINS]: [kit.FreeSpinsEndPopupWorker, freeSpins.Slot343CounterHideWorker],
    });
  }
}

export class Slot343BootstrapperBase extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const list = kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits()).addComponents(
      SpinProgressBarComponent,
      Slot343JackpotsComponent,
      freeSpins.Slot343BeesComponent,
      kit.FreeSpinsModeSoundComponent,
      kit.DoubleBetWinSoundComponent,
    );
    kit.SlotComponentsExtensions.addSocialJackpotComponents(list, kit.SocialJackpotConstants.SLOT_343_SUPER_JACKPOT);
  }
}
export class Slot343Bootstrapper extends Slot343BootstrapperBase {}

export const machine: kit.Machine = { module: Slot343Module, bootstrapper: Slot343Bootstrapper };
