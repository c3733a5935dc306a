import { IEventAggregator } from '#core/bus/IEventAggregator';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import { JackpotItemStructureType, NamedJackpot } from '../../../../framework/components/jackpots/NamedJackpot';
import { ISocialJackpotController } from '../../../../framework/components/socialJackpot/SocialJackpotController';
import { SocialJackpotStartResponsePanelModule } from '../../../../framework/components/socialJackpot/socialJackpotModules';
import {
  SocialJackpotConstants,
  SocialJackpotInstanceIds,
} from '../../../../framework/components/socialJackpot/socialJackpotNames';
import { IResponseProvider } from '../../../../framework/core/answers/IResponseProvider';
import { RespinEventsUpdate } from '../../../../framework/core/messages/slotMessages';
import { ISlotSwitcher } from '../../../../framework/reels/modes/slotSwitchers';
import { Slot305IconsConfig, Slot305SwitchConfig } from './Slot305Config';
import { IStopController } from './stopController';

/** The mega jackpot is anticipated when at most `missingIcons` sticky icons are missing for it. */
export class Slot305JackpotAnticipator {
  private readonly responses = inject(IResponseProvider);
  private readonly config = inject(Slot305IconsConfig);
  private readonly modes = inject(Slot305SwitchConfig);
  private readonly panel: ISocialJackpotController;

  constructor(
    private readonly missingIcons: number,
    jackpotName: string,
  ) {
    this.panel = inject(ISocialJackpotController, jackpotName);
  }

  isNeedAnticipation(mode: number) {
    const { reSpinCount, stickyIndexes } = this.responses.current;
    const missing = this.config.iconsForMegaJackpot - stickyIndexes.length;
    return mode === this.modes.respinSlotMode && reSpinCount > 0 && missing <= this.missingIcons;
  }

  endAnticipation() {
    this.panel.disable();
  }
}

/** One step of the re-spins. */
export class Slot305SocialJackpotReSpinsController {
  private readonly stopController = inject(IStopController);
  private readonly anticipator = inject(Slot305JackpotAnticipator);
  private readonly slotSwitcher = inject(ISlotSwitcher);
  private readonly responses = inject(IResponseProvider);
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly panel: ISocialJackpotController;

  constructor(jackpotName: string) {
    this.panel = inject(ISocialJackpotController, jackpotName);
  }

  async processAsync(token: CancellationToken) {
    await this.stopController.stopSlotAsync(token);
    if (this.anticipator.isNeedAnticipation(this.slotSwitcher.currentMode)) this.panel.enable();
    const update = new RespinEventsUpdate(this.responses.current.winAmount);
    runAndForget(this.eventAggregator.sendMessageAsync(update), this, 'Could not tell of the re-spin');
  }
}

/** A machine that follows this one overrides the step, and names a jackpot of its own. */
export class Slot305SocialJackpotModule extends Module {
  load(builder: ContainerBuilder) {
    this.registerSocialJackpotSpecificModule(builder);
  }

  protected registerSocialJackpotSpecificModule(builder: ContainerBuilder) {
    this.registerMegaJackpot(builder, SocialJackpotConstants.SLOT_305_MEGA_JACKPOT);
  }

  protected registerMegaJackpot(builder: ContainerBuilder, jackpotName: string) {
    builder.registerModule(
      new SocialJackpotStartResponsePanelModule(
        NamedJackpot.Mega,
        jackpotName,
        JackpotItemStructureType.Counting,
        SocialJackpotInstanceIds.MEGA_HOLDN_RESPIN_ID,
      ),
    );
    builder.registerType(Slot305JackpotAnticipator, 3, jackpotName);
  }
}
