import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { registerExternalBonusGames } from '../../bonus/external/BonusGameController';
import { bonus290 } from '../../bonus/further/bonus290';
import {
  FreeSpinsModule,
  POPUP_END_FREE_SPINS_SHOW_POPUP,
} from '../../framework/components/freeSpins/freeSpinsModules';
import { FreeSpinsStartPopupController } from '../../framework/components/freeSpins/freeSpinsPopups';
import {
  ConditionalStartSlotPopupValidator,
  IStartSlotPopupValidator,
  StartSlotPopupComponent,
} from '../../framework/components/popups/startSlot';
import { registerStickyIcons } from '../../framework/components/sticky/StickyIconsComponent';
import { StickyWildPlacement } from '../../framework/components/sticky/StickyWildPlacement';
import { inSequence } from '../../framework/components/workers/compositeWorkers';
import {
  AverageBetWorker,
  BonusGameWorker,
  IAverageBetController,
  IIconSubstitutionController,
  IMovingIconsController,
  IMultiplierDisplayController,
  MultiplierUpdateWorker,
  PrepareMovingIconsWorker,
  SubstituteIconsWorker,
} from '../../framework/components/workers/forwardingWorkers';
import { FixedMessageWorker } from '../../framework/components/workers/messageWorkers';
import { ISlotComponent } from '../../framework/core/components/ISlotComponent';
import { IconDescr } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { SlotEventsBonusFinished, SlotEventsUpdateUserBalance } from '../../framework/core/messages/slotMessages';
import { GameStateMachineStates } from '../../framework/core/states/GameStateMachineStates';
import { LateWinMessageComponent, WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { BigButtonsSlotParams } from '../common/assembly/BigButtonsSlotParams';
import { ExtendedStandardSlotBootstrapper } from '../common/assembly/ExtendedStandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import * as controllers from './controllers';

const { STOP, FREE_SPIN, END_OF_FREE_SPINS, BONUS, BONUS_RECOVERY } = GameStateMachineStates;

export class Slot916SlotParams extends BigButtonsSlotParams {
  override scatterIcons = [new IconDescr(1)];
}

class BonusFinishedWorker extends FixedMessageWorker {
  constructor() {
    super(SlotEventsBonusFinished);
  }
}
class BalanceWorker extends FixedMessageWorker {
  constructor() {
    super(SlotEventsUpdateUserBalance);
  }
}

export class Slot916Module extends StandardSlotModule {
  protected override readonly slotParams = Slot916SlotParams;

  protected override registerSticky(builder: ContainerBuilder) {
    builder.registerType(StickyWildPlacement, 2);
    registerStickyIcons(builder);
  }
  protected override registerBonus(builder: ContainerBuilder) {
    registerExternalBonusGames(builder, bonus290);
  }
  protected override registerWorkers(builder: ContainerBuilder) {
    builder.registerModule(new FreeSpinsModule());
    builder.registerType(FreeSpinsStartPopupController, controllers.Slot916StartPopupController);
    this.worker(builder, 'SLOT_STOP', SubstituteIconsWorker, STOP);
    this.worker(
      builder,
      'BEGIN_FREE_SPINS',
      inSequence(AverageBetWorker, MultiplierUpdateWorker, PrepareMovingIconsWorker),
      FREE_SPIN,
    );
    this.worker(
      builder,
      'END_FREE_SPINS',
      inSequence(POPUP_END_FREE_SPINS_SHOW_POPUP, AverageBetWorker, MultiplierUpdateWorker),
      END_OF_FREE_SPINS,
    );
    this.worker(builder, 'PickBonus', inSequence(BonusGameWorker, BonusFinishedWorker, BalanceWorker), BONUS);
    this.showWorker(builder, 'PickBonus', BONUS_RECOVERY);
  }
  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerType(controllers.Slot916AverageBetController).as(IAverageBetController);
    builder.registerType(controllers.Slot916MultiplierPanel).as(IMultiplierDisplayController);
    builder.registerType(controllers.Slot916StickyWildsLight).as(IMovingIconsController);
    builder.registerType(controllers.Slot916IconSubstitution).as(IIconSubstitutionController).as(ISlotComponent);
    builder.registerType(LateWinMessageComponent).as(WinMessageComponent);
    builder.registerType(ConditionalStartSlotPopupValidator).as(IStartSlotPopupValidator);
  }
}

export class Slot916Bootstrapper extends ExtendedStandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.addComponents(StartSlotPopupComponent, controllers.Slot916InfoComponent);
  }
}

/** A demo machine whose features are played by workers. */
export const machine: Machine = { module: Slot916Module, bootstrapper: Slot916Bootstrapper };
