import { IClipboardManager } from '#app/services/ClipboardManager';
import { IPauseResumeController } from '#app/services/LifecycleManager';
import { IStageManager } from '#app/stages/IStageManager';
import { CheatReelEvent, SpinRequestMessage } from '#app/stages/slot/machineMessages';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { IScreenManager } from '#app/ui/screen/IScreenManager';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { SECOND } from '#core/dates';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { LogConfig } from '#core/logging/LogConfig';
import { delay, runAndForget } from '#core/tasks/tasks';
import { DebugOptions } from '#engine/graphics/DebugOptions';
import { Game } from '#engine/scene/Game';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { IGameSession } from '#framework/services/session/IGameSession';
import { UserSettings } from '#framework/services/settings/UserSettings';
import { GameOrientation } from '#framework/util/GameOrientation';
import { ITestController } from '../../uitest/TestController';
import { IUserInfoCheatController } from '../cheats/UserInfoCheatController';
import {
  IFeatureCheatController,
  IOpenArcadeGameController,
  IOpenMachineController,
  IShowBlockingActionQueueManager,
  ISlotCheatController,
} from '../popups/developerControllers';
import { HotKeyHandler } from './HotKeyHandler';

/** Runs one command with the client's services. Nobody waits for the command. */
class CommandHotKey extends HotKeyHandler {
  private readonly services = inject(ILifetimeScope);

  constructor(
    readonly description: string,
    private readonly command: (services: ILifetimeScope) => unknown,
  ) {
    super();
  }

  handle() {
    runAndForget(this.command(this.services), this, `The hot key "${this.description}" failed`);
  }
}

function hotKey(description: string, command: (services: ILifetimeScope) => unknown): new () => CommandHotKey {
  return class extends CommandHotKey {
    constructor() {
      super(description, command);
    }
  };
}

/** Asks the client to stop answering for a while, so that Android's report of that can be tested. */
export class AndroidAnrSleepCheatEvent {}

export class DebugInfoVerbosityHotKey extends hotKey('change debug info verbosity', (services) =>
  services.resolve(ITestController).debugDisplay.switchMode(),
) {}
export class ResetGameHotKey extends hotKey('reset the game', (services) =>
  services.resolve(ITestController).resetApp(),
) {}
export class ServicePopupHotKey extends hotKey('show service popup', (services) =>
  services.resolve(ITestController).showServicePopupAsync(),
) {}
export class OpenArcadeGamesHotKey extends hotKey('Opens arcade games.', (services) =>
  services.resolve(IOpenArcadeGameController).showOpenArcadeGamePopUp(),
) {}
export class OpenSlotHotKey extends hotKey('open slot', (services) =>
  services.resolve(IOpenMachineController).enterToMachine(),
) {}
export class ShowBaqPopupHotKey extends hotKey('show BAQ popup', (services) =>
  services.resolve(IShowBlockingActionQueueManager).showBAQPopupAsync(),
) {}
export class FeatureCheatsPopupHotKey extends hotKey('show feature cheats popup', (services) =>
  services.resolve(IFeatureCheatController).showPopupAsync(),
) {}
export class SlotCheatsPopupHotKey extends hotKey('show slot cheats popup', (services) =>
  services.resolve(ISlotCheatController).showCheatPopupAsync(),
) {}
export class ReloadGameHotKey extends hotKey('reload the game', (services) =>
  services.resolve(IStageManager).reloadGame(),
) {}
export class AnrSleepHotKey extends hotKey('Anr sleep', (services) =>
  services.resolve(IEventAggregator).sendMessage(new AndroidAnrSleepCheatEvent()),
) {}
export class DrawBoundsHotKey extends hotKey(
  'show draw bounds',
  () => (DebugOptions.drawBounds = !DebugOptions.drawBounds),
) {}

export class CopySessionIdHotKey extends hotKey('copy session id to clipboard', (services) =>
  services.resolve(IClipboardManager).setText(services.resolve(IGameSession).sessionInfo?.sessionId ?? ''),
) {}
export class CopyUserIdHotKey extends hotKey('copy user id to clipboard', (services) =>
  services.resolve(IClipboardManager).setText(services.resolve(IGameSession).sessionInfo?.userDbId.toString() ?? ''),
) {}

export class InvertDrawSpeedHotKey extends hotKey('invert draw speed', (services) => {
  const game = services.resolve(Game);
  game.timeScale = 1 / (game.timeScale || 1);
}) {}

export class MuteHotKey extends hotKey('mute/unmute game', (services) => {
  const settings = services.resolve(UserSettings);
  settings.soundsEnabled = !settings.soundsEnabled;
}) {}

export class PauseResumeHotKey extends hotKey('pause/resume the game', (services) => {
  // The view tells both the game and the pause controller.
  const { paused, resumed } = services.resolve(Game).gameView;
  (services.resolve(IPauseResumeController).isGamePaused ? resumed : paused).emit();
}) {}

export class RemoveUserHotKey extends hotKey('remove user', async (services) => {
  if (await services.resolve(IUserInfoCheatController).removeUserAsync()) {
    await services.resolve(IStageManager).reloadGame();
  }
}) {}

export class BlockBaqHotKey extends hotKey('block BAQ for 1s', (services) => {
  const order = { type: BlockingActionCommandType.None, source: BlockingActionSource.UserClick, notUnique: true };
  return services.resolve(IPopupQueue).runAsync(order, () => delay(SECOND));
}) {}

export class ChangeOrientationHotKey extends hotKey('change screen orientation', (services) => {
  const screen = services.resolve(IScreenManager);
  screen.orientation =
    screen.orientation === GameOrientation.Landscape ? GameOrientation.Portrait : GameOrientation.Landscape;
}) {}

export class RunGcHotKey extends hotKey('run garbage collector', () => {
  for (const target of LogConfig.current.targets) target.flush?.();
  // A script engine offers this only when it was started with a flag for it.
  (globalThis as { gc?(): void }).gc?.();
}) {}

export class DrawSpeedHotKey extends HotKeyHandler {
  private readonly game = inject(Game);
  private speed = 0;

  get description() {
    return `x${this.speed} draw speed`;
  }

  setDrawSpeed(speed: number) {
    this.speed = speed;
  }

  handle() {
    this.game.timeScale = this.speed;
  }
}

abstract class ChangeUserInfoHotKey extends HotKeyHandler {
  protected abstract readonly subject: 'balance' | 'level';
  private readonly controller = inject(IUserInfoCheatController);
  private increase = false;
  private value = 0;

  get description() {
    const { subject, increase, value } = this;
    return value ? `set ${subject} to ${value}` : `${increase ? 'increase' : 'decrease'} ${subject} by 10%`;
  }

  setParameters(increase: boolean, value = 0) {
    this.increase = increase;
    this.value = value;
  }

  handle() {
    const operation = this.subject === 'balance' ? 'changeBalanceAsync' : 'changeLevelAsync';
    runAndForget(this.controller[operation](this.increase, this.value), this, `Could not ${this.description}`);
  }
}
export class ChangeBalanceHotKey extends ChangeUserInfoHotKey {
  protected readonly subject = 'balance';
}
export class ChangeLevelHotKey extends ChangeUserInfoHotKey {
  protected readonly subject = 'level';
}

export class CheatOnReelHotKey extends HotKeyHandler {
  reelId = 0;
  private readonly events = inject(IEventAggregator);

  get description() {
    return `Cheat on reel ${this.reelId}`;
  }

  handle() {
    this.events.sendMessage(new CheatReelEvent(this.reelId));
    this.events.sendMessage(new SpinRequestMessage());
  }
}
