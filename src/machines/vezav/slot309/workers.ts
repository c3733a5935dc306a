import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import * as kit from '../../kit';
import { Slot309ActiveLinesConfig, Slot309MiddleLineConfig, Slot309ProgressConfig } from './Slot309Config';
import { ITallStickyIconsController, Slot309DynamicWildsDataProvider } from './walkingWilds';

/** Wild reels that have come by themselves show their face. */
export class Slot309SlotStopWorker implements kit.IWorker {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly wilds = inject(Slot309DynamicWildsDataProvider);
  private readonly lines = inject(Slot309ActiveLinesConfig).activeLinesList;
  private readonly middleLine = inject(Slot309MiddleLineConfig).middleLineIndex;

  constructor(private readonly soundModelProvider: kit.ISoundModelProvider) {}

  async doWorkAsync(token: CancellationToken) {
    const wilds = this.wilds.getData();
    if (!wilds.length) return;
    this.soundModelProvider.getSoundModel().getStopReelSound()?.play();
    const { reelEngine, game } = this.environment;
    const faces = wilds.flatMap(({ reel, drawableIndex }) =>
      this.lines.map((line) => new kit.IconIndex(reel, line, drawableIndex)),
    );
    faces.sort((one, other) => Math.abs(one.line - this.middleLine) - Math.abs(other.line - this.middleLine));
    const showing = kit.StickyWildEntityManager.getIconsAnimation(reelEngine, faces, 'transition');
    await ActionExtensions.startActionAsync(game.framePulse, showing, token);
  }
}

/** At rest the reels show the wilds themselves, which can then take part in wins. */
export class Slot309DeleteWildsWorker implements kit.IWorker {
  private readonly walkingIcons = inject(kit.IWalkingIconsController);

  async doWorkAsync() {
    this.walkingIcons.removeIcons();
  }
}

/** Holds what lies over the resting reels. */
export class Slot309OverlappingIconsController implements kit.IOverlappingIconsController {
  private readonly environment = inject(kit.MachineEnvironment);

  clear() {
    kit.StickyWildEntityManager.removeAllStickyIconEntities(this.environment.reelEngine.entitiesEngine);
  }
}

/** Takes the last win off the screen, before free spins are announced. */
export class Slot309ClearWinWorker implements kit.IWorker {
  private readonly tallStickyIconsController = inject(ITallStickyIconsController);
  private readonly linesRenderer = inject(kit.ILinesRenderer);
  private readonly footer = inject(kit.ISpinStopFooter);
  private readonly overlappingController = inject(kit.IOverlappingIconsController);

  async doWorkAsync() {
    this.linesRenderer.drawableLines.length = 0;
    this.tallStickyIconsController.disposeObjects();
    this.overlappingController.clear();
    this.footer.resetWin();
  }
}

export class Slot309ProgressIconsProvider {
  private readonly responseProvider = inject(kit.IResponseProvider);
  private readonly progressConfig = inject(Slot309ProgressConfig);

  getItems() {
    return kit.SpinResponseTools.findIcons(this.responseProvider.current, [this.progressConfig.progressIconId]);
  }
}

export class Slot309ProgressIconsController extends kit.ProgressIconsController {
  private readonly icons = inject(Slot309ProgressIconsProvider);

  constructor() {
    super([]);
  }

  protected override findIcons() {
    return this.icons.getItems();
  }
}

/** Shows the meter as the last visit has left it. The worker below fills it. */
export class Slot309ProgressPanelComponent extends kit.ProgressPanelComponent {
  constructor() {
    super(inject(Slot309ProgressConfig).progressId);
  }

  override async run() {}
}

/** Fills the meter with the progress icons of the spin. */
export class Slot309AfterSlotStopWorker implements kit.IWorker {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly panel = inject(kit.IProgressIconsController);
  private readonly progressId = inject(Slot309ProgressConfig).progressId;

  async doWorkAsync(token: CancellationToken) {
    const { current } = this.responses;
    const state = kit.ProgressiveStateExtensions.find(current, this.progressId);
    if (state) await this.panel.updateProgressAsync(current, state, token);
  }
}

// Jackpots

export class Slot309JackpotDataProvider {
  private readonly queue = inject(kit.JackpotPopupDataQueue);

  /** Takes the next jackpot that was won. */
  getWinJackpotId(): { readonly jackpotId: number; readonly winAmount: number } {
    return this.queue.get() ?? { jackpotId: 0, winAmount: 0 };
  }
}

export class Slot309JackpotPopupController extends kit.FeaturePopup<kit.JackpotWonPopup> {
  constructor(private readonly data: kit.Slot307JackpotDto) {
    super(kit.JackpotWonPopup);
  }

  protected customizePopup(popup: kit.JackpotWonPopup) {
    popup.init(new kit.JackpotEventsWon(this.data.winAmount, this.data.jackpotId));
  }
}

export class Slot309JackpotPopupLauncher implements kit.IJackpotPopupProcessor {
  private readonly popups = inject(kit.ISlotPopupManager);
  private readonly dataProvider = inject(Slot309JackpotDataProvider);
  private readonly queue = inject(kit.JackpotPopupDataQueue);

  async showJackpotPopupAsync(token: CancellationToken) {
    const { jackpotId, winAmount } = this.dataProvider.getWinJackpotId();
    if (winAmount <= 0) return;
    const order = {
      type: BlockingActionCommandType.MachineJackpotPopup,
      source: BlockingActionSource.AsyncPopup,
      token,
    };
    await this.popups.openPopupAsync(
      order,
      Slot309JackpotPopupController,
      new kit.Slot307JackpotDto(winAmount, jackpotId),
    );
  }

  async processAllJackpotPopupsAsync(token: CancellationToken) {
    while (this.queue.peek()) await this.showJackpotPopupAsync(token);
  }
}
