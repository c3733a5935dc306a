import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import * as kit from '../../kit';

const { SLOT_364_MEGA_JACKPOT } = kit.SocialJackpotConstants;
export const slot364Jackpots = ['mini', 'minor', 'major'];

const hasSocialJackpot = (response: kit.SpinResponse) =>
  kit.SpinResponseTools.isFeatureExists(response, kit.SpinResultFeatureTypes.COMMUNAL_JACKPOT_BONUS_FEATURE_NAME) ||
  kit.SpinResponseTools.isFeatureExists(response, kit.SpinResultFeatureTypes.SOCIAL_JACKPOT_FEATURE_NAME);

/** The win of a spin with a share of the social jackpot is told after the share. */
export class Slot364WinMessageSender extends kit.FreeSpinsCountMessenger {
  protected override isSilent(response: kit.SpinResponse) {
    return hasSocialJackpot(response);
  }
}

/** Shows the player's share of the jackpot that all players fill, and then tells the whole win of the spin. */
export class Slot364SocialJackpotWinController implements kit.IJackpotWinController {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly responses = inject(kit.IResponseProvider);
  private readonly socialJackpot = inject(kit.ISocialJackpotController, SLOT_364_MEGA_JACKPOT);

  async showJackpotAsync(token: CancellationToken) {
    const { current } = this.responses;
    const shares = kit.SpinResponseFeatureExtensions.getCommunalJackpotBonusFeature(current);
    try {
      for (const { winAmount } of shares) await this.socialJackpot.showWinAsync(winAmount, token);
    } finally {
      const { winAmount, freeSpinsAmount } = current;
      this.environment.eventAggregator.sendMessage(new kit.SlotEventsWin(winAmount, freeSpinsAmount));
    }
  }
}

export class Slot364JackpotWorker implements kit.IWorker {
  private readonly jackpotController = inject(kit.IJackpotWinController);
  private readonly socialSocialJackpotController = inject(Slot364SocialJackpotWinController);
  private readonly spinResponse = inject(kit.IResponseProvider);

  async doWorkAsync(token: CancellationToken) {
    const isSocial = hasSocialJackpot(this.spinResponse.current);
    await (isSocial ? this.socialSocialJackpotController : this.jackpotController).showJackpotAsync(token);
  }
}

/** Lights the pots that a spin has won, and lets the worker show what it has won of all. */
export class Slot364JackpotWinComponent extends kit.SocialJackpotWinComponent {
  private readonly worker = inject(Slot364JackpotWorker);
  private readonly wonJackpots = inject(kit.WonJackpotsProvider);
  private readonly panel = inject(kit.IJackpotItemsPanel);
  private readonly queue = inject(kit.JackpotPopupDataQueue);
  private readonly popups = inject(kit.IJackpotPopupProcessor);
  private readonly untold = inject(kit.UntoldWin);

  override initialize() {
    super.initialize();
    this.untold.amountOf = (response) => this.wonJackpots.getWonAmount(response);
  }

  override async run(token: CancellationToken) {
    const won = this.wonJackpots.getWonJackpots(this.currentResponse);
    const pots = won.flatMap(({ jackpotId }) => this.panel.getItem(jackpotId) ?? []);
    const lighting = new ParallelInterval(pots.map((pot) => pot.getWinAction()));
    await ActionExtensions.startActionAsync(this.machineEnvironment.game.framePulse, lighting, token);
    for (const jackpot of won) this.queue.put(jackpot);
    await this.worker.doWorkAsync(token);
    this.remember(kit.SpinResponseFeatureExtensions.getCommunalJackpotBonusFeature(this.currentResponse));
    // Pots that come with a share of the social jackpot have still to be shown.
    await this.popups.processAllJackpotPopupsAsync(token);
    for (const pot of pots) pot.stopAnimation();
    if (won.length) this.untold.tell(this.currentResponse);
  }
}

export class Slot364Module extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(Slot364WinMessageSender).as(kit.WinMessageComponent);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot364Jackpots));
    builder.registerType(kit.JackpotWinController).as(kit.IJackpotWinController);
    builder.registerModule(
      new kit.SocialJackpotStartResponsePanelModule(
        kit.NamedJackpot.Mega,
        SLOT_364_MEGA_JACKPOT,
        kit.JackpotItemStructureType.Counting,
        kit.SocialJackpotInstanceIds.MEGA_HOLDN_RESPIN_ID,
      ),
    );
  }
}

export class Slot364Bootstrapper extends kit.ExtendedStandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.addDefaultJackpotComponents(this.bootstrapper);
    kit.SlotComponentsExtensions.addCommonSocialJackpotComponents(this.bootstrapper);
    kit.SlotComponentsExtensions.addSocialJackpotComponents(this.bootstrapper, SLOT_364_MEGA_JACKPOT)
      // One component shows what either kind has won.
      .removeComponent(kit.SocialJackpotWinComponent)
      .replaceComponent(kit.JackpotWinComponent, Slot364JackpotWinComponent, [SLOT_364_MEGA_JACKPOT]);
  }
}

export const machine: kit.Machine = { module: Slot364Module, bootstrapper: Slot364Bootstrapper };
