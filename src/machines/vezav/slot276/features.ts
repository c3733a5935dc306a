import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget, whenAll } from '#core/tasks/tasks';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import * as kit from '../../kit';
import * as characters from './characters';
import { Slot276ConditionsConstants as Keys } from './conditions';
import { Slot276BatsClearWorker, Slot276BatsWorker } from './flights';
import * as panels from './panels';
import { frankWilds, monsterIds, Monsters, Slot276CharacterFeatures } from './Slot276Config';
import { Slot276ReplaceWildReelsWorker } from './wildReels';

/** Starts all its workers at once, and is done when they all are. */
class CompositeParallelWorker implements kit.IWorker {
  constructor(private readonly workers: readonly kit.IWorker[] = []) {}

  async doWorkAsync(token: CancellationToken) {
    await whenAll(this.workers.map((worker) => worker.doWorkAsync(token)));
  }
}
const together = (...types: (new () => kit.IWorker)[]) =>
  class extends CompositeParallelWorker {
    constructor() {
      super(types.map((type) => inject(type)));
    }
  };

export class DelayWorker implements kit.IWorker {
  private readonly framePulse = inject(IFramePulse);

  constructor(private readonly delay = 500) {}

  async doWorkAsync(token: CancellationToken) {
    await GameTimer.wait(this.delay, this.framePulse, token);
  }
}

export class ShowCharacterMessageWorker extends kit.workerOn(
  panels.MultiplierShuffleCharacterMessageViewController,
  (message, token) => message.showMessage(token),
) {}
export class HideCharacterMessageWorker extends kit.workerOn(
  panels.MultiplierShuffleCharacterMessageViewController,
  (message, token) => runAndForget(message.hideMessage(token), message, 'Could not hide the message'),
) {}
export class DefaultCharacterMessageWorker extends kit.workerOn(panels.CharacterMessageViewController, (message) =>
  message._default(),
) {}
export class Slot276WonMultiplierWorker extends kit.workerOn(panels.MultiplierShuffleController, (multipliers) =>
  multipliers.showWon(),
) {}

export class ScatterModeOffWorker extends kit.workerOn(kit.ISpinStopFooter, (footer) => footer.setScatterMode(false)) {}

/** The spin that wins free spins is shown as one of scatters, whatever else it has. */
export class ScatterFlagWorker extends kit.onCondition(
  Keys.IS_FREE_SPINS_START,
  kit.onCondition(
    Keys.IS_FREE_SPINS_NOW,
    kit.inSequence(),
    kit.workerOn(kit.IResponseProvider, ({ current }) => (current.isScatter = true)),
  ),
) {}

const playSound = (scenes: kit.ISlotSceneProvider, id: string, state: 'sound' | 'stop_sound') => {
  const sound = scenes.slotScene.findById(id)?.extractSound();
  if (state === 'sound') sound?.play();
  else sound?.stop();
};

export class FreeSpinBackgroundSoundHolder {
  private readonly scenes = inject(kit.ISlotSceneProvider);

  playFSSoundBg() {
    playSound(this.scenes, 'free_spins_bg', 'sound');
  }

  stopFSSoundBg() {
    playSound(this.scenes, 'free_spins_bg', 'stop_sound');
  }
}
export class FreeSpinBgSoundStartWorker extends kit.onCondition(
  Keys.IS_FREE_SPINS_START_OR_FREE_SPINS,
  kit.workerOn(FreeSpinBackgroundSoundHolder, (sound) => sound.playFSSoundBg()),
) {}
export class FreeSpinBgSoundStopWorker extends kit.workerOn(FreeSpinBackgroundSoundHolder, (sound) =>
  sound.stopFSSoundBg(),
) {}

/** The sound of reels that start by themselves. It lasts until they stand, however late the answer comes. */
export class AutoSpinSoundController {
  private readonly scenes = inject(kit.ISlotSceneProvider);

  play() {
    kit.switchSound(this.scenes.soundScene, 'reels_spin_1', true, true);
  }

  stopSound() {
    kit.switchSound(this.scenes.soundScene, 'reels_spin_1', false);
  }
}
export class AutoSpinSoundStartWorker implements kit.IWorker {
  private readonly actions = inject(kit.EngineActions);
  private readonly sound = inject(AutoSpinSoundController);

  async doWorkAsync() {
    if (this.actions.spinsByItself) this.sound.play();
  }
}
export class AutoSpinSoundStopWorker extends kit.workerOn(AutoSpinSoundController, (sound) => sound.stopSound()) {}

/** What is heard while a character's spins run. */
export class Slot276CharacterSoundHolderController {
  private readonly scenes = inject(kit.ISlotSceneProvider);

  constructor(private readonly featureId: number) {}

  playSound() {
    playSound(this.scenes, `feature_spin_bg_${this.featureId}`, 'sound');
  }

  stopSound() {
    playSound(this.scenes, `feature_spin_bg_${this.featureId}`, 'stop_sound');
  }
}
export class FeatureSoundHoldersFinder {
  private readonly create = inject.factory(Slot276CharacterSoundHolderController);
  private readonly holders = new Map(monsterIds.map((id) => [id as number, this.create(id)]));

  getSoundHolderControllerById(featureId: number) {
    return this.holders.get(featureId);
  }

  getSoundHolderControllers() {
    return [...this.holders.values()];
  }
}
export class Slot276StopCharacterSoundsWorker extends kit.workerOn(FeatureSoundHoldersFinder, (finder) => {
  for (const holder of finder.getSoundHolderControllers()) holder.stopSound();
}) {}

/** What a machine without the common win message tells and credits by itself. */
export class Slot276FeatureWinFooterWorker implements kit.IWorker {
  private readonly coinsController = inject(kit.Slot276CoinsController);
  private readonly responseProvider = inject(kit.IResponseProvider);

  async doWorkAsync() {
    const win = kit.SpinResponseFeatureExtensions.getFreeSpinFeaturesWin(this.responseProvider.current);
    if (win) this.coinsController.updateTotalWin(win.featureWin);
  }
}
export class Slot276FeatureWinBalanceWorker implements kit.IWorker {
  private readonly coinsController = inject(kit.Slot276CoinsController);
  private readonly responseProvider = inject(kit.IResponseProvider);
  private readonly isFreeSpins = inject(kit.IConditionProvider).getCondition(Keys.IS_FREE_SPINS_NOW);

  async doWorkAsync() {
    const win = kit.SpinResponseFeatureExtensions.getFreeSpinFeaturesWin(this.responseProvider.current);
    if (win && !this.isFreeSpins.isSatisfied()) this.coinsController.updateBalance(win.featureWin);
  }
}
export class Slot276RegularSpinWinWorker extends kit.onCondition(
  Keys.IS_REGULAR_SPIN_MODE,
  class implements kit.IWorker {
    readonly coinsController = inject(kit.Slot276CoinsController);
    readonly responseProvider = inject(kit.IResponseProvider);

    async doWorkAsync() {
      const { winAmount } = this.responseProvider.current;
      this.coinsController.updateTotalWin(winAmount);
      this.coinsController.updateBalance(winAmount);
    }
  },
) {}
export class TotalWinResetWorker extends kit.onCondition(
  Keys.IS_REGULAR_SPIN_MODER_OR_FS_START_OR_FIRST_SPIN_MULTIPLE_FEATURE,
  kit.workerOn(kit.Slot276CoinsController, (coins) => coins.updateTotalWin(0)),
) {}

export class Slot276FreeSpinStartPopupWorker extends kit.onCondition(
  Keys.IS_FREE_SPINS_START_OR_FREE_SPINS,
  kit.FreeSpinsStartPopupWorker,
) {}

/** Lets each monster do its own part. */
const byMonster = (workers: Readonly<Record<number, kit.WorkerReference>>) =>
  class implements kit.IWorker {
    readonly responses = inject(kit.IResponseProvider);
    readonly features = inject(Slot276CharacterFeatures);
    readonly workers = new Map(
      Object.entries(workers).map(([id, worker]) => [Number(id), inject(worker as new () => kit.IWorker)]),
    );

    async doWorkAsync(token: CancellationToken) {
      await this.workers.get(this.features.characterOf(this.responses.current) ?? 0)?.doWorkAsync(token);
    }
  };

const { dracula, frank, zerith, hunter, wolfMan } = Monsters;

/** The gravestone lights up, and its monster is heard. */
class GraveOpensWorker implements kit.IWorker {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly features = inject(Slot276CharacterFeatures);
  private readonly glow = inject(panels.GlowPanelViewController);
  private readonly sounds = inject(FeatureSoundHoldersFinder);
  private readonly pause = inject(DelayWorker);

  async doWorkAsync(token: CancellationToken) {
    const monster = this.features.characterOf(this.responses.current);
    if (!monster) return;
    this.sounds.getSoundHolderControllerById(monster)?.playSound();
    this.glow.show(monster);
    await this.pause.doWorkAsync(token);
    this.glow.hide(monster);
  }
}

/** The monster climbs out of its grave. */
export class Slot276MonsterStartWorker extends kit.inSequence(
  GraveOpensWorker,
  panels.GravestonePanelsHideWorker,
  kit.workerOn(panels.ProgressPanelsViewController, (meters) => meters.enable(false)),
  byMonster({
    [dracula]: characters.Slot276FeatureAppearWorker,
    [frank]: characters.Slot276FrankAppearWorker,
    [hunter]: kit.inSequence(characters.Slot276HunterAppearWorker, characters.Slot276HunterIdleWorker),
    [wolfMan]: characters.Slot276WolfManAppearWorker,
  }),
  ShowCharacterMessageWorker,
) {}

/** The symbols that a monster touches play, and are wild from then on. */
const wakeWilds = (from: number, to?: number) =>
  class implements kit.IWorker {
    readonly responses = inject(kit.IResponseProvider);
    readonly environment = inject(kit.MachineEnvironment);

    async doWorkAsync(token: CancellationToken) {
      const { reelEngine, game } = this.environment;
      const icons = kit.SpinResponseFeatureExtensions.getDynamicIconIndexes(this.responses.current).slice(from, to);
      const flash = kit.StickyWildEntityManager.getIconsAnimation(reelEngine, icons, 'transition');
      await ActionExtensions.startActionAsync(game.framePulse, flash, token);
      kit.changeIcons(reelEngine, this.responses.current, icons);
    }
  };
class WakeWildsWorker extends wakeWilds(0) {}
class WakeFirstWildsWorker extends wakeWilds(0, frankWilds) {}
class WakeFurtherWildsWorker extends wakeWilds(frankWilds) {}

const playForMultiplier = (act: new () => kit.IWorker, win: new () => kit.IWorker, lose: new () => kit.IWorker) =>
  kit.inSequence(
    ShowCharacterMessageWorker,
    act,
    DelayWorker,
    kit.onCondition(Keys.IS_MULTIPLIER_WON, together(Slot276WonMultiplierWorker, win), lose),
  );

/** What the monster does to the reels when they stand. */
export class Slot276MonsterSpinWorker extends kit.inSequence(
  byMonster({
    [dracula]: kit.inSequence(Slot276BatsWorker, WakeWildsWorker, characters.Slot276DraculaIdleWorker),
    [frank]: kit.inSequence(
      characters.Slot276PowerUpWorker,
      WakeFirstWildsWorker,
      characters.Slot276PowerUpExtraWorker,
      WakeFurtherWildsWorker,
    ),
    [zerith]: kit.inSequence(
      characters.Slot276ZerithAppearWorker,
      Slot276ReplaceWildReelsWorker,
      characters.Slot276ZerithLeaveWorker,
    ),
    [hunter]: kit.inSequence(
      playForMultiplier(
        characters.Slot276HunterShootWorker,
        characters.Slot276HunterWinWorker,
        characters.Slot276HunterLoseWorker,
      ),
      characters.Slot276HunterIdleWorker,
    ),
    [wolfMan]: playForMultiplier(
      characters.Slot276WolfManActionWorker,
      characters.Slot276WolfManWinWorker,
      characters.Slot276WolfManLoseWorker,
    ),
  }),
  Slot276FeatureWinFooterWorker,
  kit.workerOn(panels.DynamicPayoutController, (payout) => payout.updateDynamicPayout()),
) {}

/** The monster goes, and the gravestones come back. */
export class Slot276MonsterEndWorker extends kit.inSequence(
  HideCharacterMessageWorker,
  byMonster({ [frank]: characters.Slot276FrankExitWorker }),
  characters.CharacterCleanWorker,
  Slot276BatsClearWorker,
  Slot276StopCharacterSoundsWorker,
  panels.GlowPanelResetWorker,
  DefaultCharacterMessageWorker,
) {}
