import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { registerExternalBonusGames } from '../../bonus/external/BonusGameController';
import { bonus290 } from '../../bonus/further/bonus290';
import * as kit from '../../kit';
import * as controllers from './controllers';

const { STOP, FREE_SPIN, END_OF_FREE_SPINS, BONUS, BONUS_RECOVERY } = kit.GameStateMachineStates;

export class Slot916SlotParams extends kit.BigButtonsSlotParams {
  override scatterIcons = [new kit.IconDescr(1)];
}

class BonusFinishedWorker extends kit.FixedMessageWorker {
  constructor() {
    super(kit.SlotEventsBonusFinished);
  }
}
class BalanceWorker extends kit.FixedMessageWorker {
  constructor() {
    super(kit.SlotEventsUpdateUserBalance);
  }
}

export class Slot916Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot916SlotParams;

  protected override registerSticky(builder: ContainerBuilder) {
    builder.registerType(kit.StickyWildPlacement, 2);
    kit.registerStickyIcons(builder);
  }

  protected override registerBonus(builder: ContainerBuilder) {
    registerExternalBonusGames(builder, bonus290);
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    builder.registerModule(new kit.FreeSpinsModule());
    builder.registerType(kit.FreeSpinsStartPopupController, controllers.Slot916StartPopupController);
    this.worker(builder, 'SLOT_STOP', kit.SubstituteIconsWorker, STOP);
    this.worker(
      builder,
      'BEGIN_FREE_SPINS',
      kit.inSequence(kit.AverageBetWorker, kit.MultiplierUpdateWorker, kit.PrepareMovingIconsWorker),
      FREE_SPIN,
    );
    kit.replaceInState(
      builder,
      END_OF_FREE_SPINS,
      kit.POPUP_END_FREE_SPINS_SHOW_POPUP,
      kit.AverageBetWorker,
      kit.MultiplierUpdateWorker,
    );
    this.worker(builder, 'PickBonus', kit.inSequence(kit.BonusGameWorker, BonusFinishedWorker, BalanceWorker), BONUS);
    this.showWorker(builder, 'PickBonus', BONUS_RECOVERY);
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerType(controllers.Slot916AverageBetController).as(kit.IAverageBetController);
    builder.registerType(controllers.Slot916MultiplierPanel).as(kit.IMultiplierDisplayController);
    builder.registerType(controllers.Slot916StickyWildsLight).as(kit.IMovingIconsController);
    builder
      .registerType(controllers.Slot916IconSubstitution)
      .as(kit.IIconSubstitutionController)
      .as(kit.ISlotComponent);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
    builder.registerType(kit.ConditionalStartSlotPopupValidator).as(kit.IStartSlotPopupValidator);
  }
}

export class Slot916Bootstrapper extends kit.ExtendedStandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.addComponents(kit.StartSlotPopupComponent, controllers.Slot916InfoComponent);
  }
}

/** A demo machine whose features are played by workers. */
export const machine: kit.Machine = { module: Slot916Module, bootstrapper: Slot916Bootstrapper };
