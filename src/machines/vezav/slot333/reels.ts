import { inject } from '#core/di/inject';
import { int } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import * as kit from '../../kit';

/** The boards have strips of their own for each stage of the re-spins. */
export class Slot333ReSpinsFakeReelsProvider extends kit.MultiEngineFakeReelsProvider {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly config = inject(kit.Slot326BaseConfig);

  override getFakeReels(engineIndex = 0): number[][] {
    const { reSpinCount, gameStage } = this.responses.current;
    const strips = reSpinCount > 0 ? this.config.reSpinsFakeReels.get(String(gameStage || 0)) : undefined;
    if (!strips || engineIndex === this.config.baseReelIndex) return super.getFakeReels(engineIndex);
    return strips.map((strip) => [...strip]);
  }
}
export class Slot333MysteryFakeReelsProvider extends kit.MysteryReplacingFakeReelsProvider {
  constructor() {
    super(inject(Slot333ReSpinsFakeReelsProvider));
  }
}
export class Slot333FakeReelsConfig implements kit.IMachineConfigSection {
  mysteryIconId = int();
}

/** Most cells of the boards spin past empty. */
export class Slot333RandomIconsComponent extends kit.RandomIconsComponent {
  private readonly config = inject(kit.Slot326BaseConfig);

  protected override getIconsRandomFunc(engineIndex: number): kit.IconsRandomFunc {
    const ofStrip = super.getIconsRandomFunc(engineIndex);
    const { baseReelIndex, emptyIconId } = this.config;
    if (engineIndex === baseReelIndex) return ofStrip;
    return (reel, position) => (this.random.next(3) ? emptyIconId : ofStrip(reel, position));
  }
}

/** Draws the listed icons last, over the others. */
export class Slot333IconDrawOrderComparer implements kit.IIconComparer {
  constructor(private readonly upperIcons: readonly number[]) {}

  compare(a: kit.IconPosition, b: kit.IconPosition) {
    const [isUpper, isOtherUpper] = [a, b].map(({ id }) => this.upperIcons.includes(id));
    if (isUpper !== isOtherUpper) return isUpper ? 1 : -1;
    return a.position.x - b.position.x || b.position.y - a.position.y;
  }
}
export class Slot333IconsOrderComponent extends kit.SlotComponentBase {
  private readonly chips = inject(kit.IChipIconIds);

  override initialize() {
    const { multiIconRenderObjects, multiAnimIconRenderObjects } = this.machineEnvironment;
    const { chipIconIds, jackpotChipIconIds } = this.chips;
    const comparer = new Slot333IconDrawOrderComparer([...chipIconIds, ...jackpotChipIconIds]);
    for (const icons of [...multiIconRenderObjects, ...multiAnimIconRenderObjects]) {
      icons.iconDrawOrderComparer = comparer;
    }
  }
}

// Anticipation

export class Slot333AnticipationSpinConfig implements kit.IMachineConfigSection, kit.IAnticipationSpinConfig {
  spinSpeed = int(20);
  /** Like the next one, this is counted in milliseconds. */
  duration = int(2000);
  accelerationDuration = int(1200);
}

export class Slot333AnticipationCounter {
  value = 0;

  constructor(private readonly range: Pick<kit.IntRange, 'contains'>) {}

  get isAnticipationEnabled() {
    return this.value > 1 && this.range.contains(this.value);
  }

  begin() {
    this.value = 0;
  }

  increment() {
    this.value++;
  }

  add(count: number) {
    this.value += count;
  }
}

/** A reel is worth waiting for when those before it have brought enough icons. */
export class Slot333AnticipatorCalculator implements kit.IAnticipatorCalculator {
  private readonly counter = new Slot333AnticipationCounter(new kit.IntRange(2, Infinity));

  calculate(iconIds: readonly number[], reels: kit.ReelIcons) {
    this.counter.begin();
    return reels.flatMap((icons, reel) => {
      const isAnticipated = this.counter.isAnticipationEnabled;
      this.counter.add(icons.filter((icon) => iconIds.includes(icon)).length);
      return isAnticipated ? [{ reel }] : [];
    });
  }
}

export class Slot333LandingAnimator extends kit.ParametricLandingAnimator {}
export class Slot333LandingAnimatorComponent extends kit.ParametricLandingAnimatorComponentBase<Slot333LandingAnimator> {}

const almost = 4;

/** Chips that have nearly won the re-spins flash, before the lines play. */
export class Slot333SlotStopWorker implements kit.IWorker {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly chips = inject(kit.IChipIconIds).chipIconIds;

  constructor(private readonly soundModelProvider: kit.ISoundModelProvider) {}

  async doWorkAsync(token: CancellationToken) {
    const { current, previous } = this.responses;
    const icons = kit.SpinResponseTools.findIcons(current, this.chips);
    if (current.reSpinCount || previous?.reSpinCount || icons.length < almost) return;
    this.soundModelProvider.getSoundModel().getStopReelSound()?.play();
    const { reelEngine, game } = this.environment;
    const flashing = kit.StickyWildEntityManager.getIconsAnimation(reelEngine, icons, 'anticipation');
    await ActionExtensions.startActionAsync(game.framePulse, flashing, token);
  }
}
