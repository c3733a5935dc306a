import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';
import { Slot199IconEnumerator } from './answers';
import { slot199MarketScene, slot199Scene } from './Slot199.scene';
import { Slot199Config, slot199Gem } from './Slot199Config';

/** The reels of the re-spins show only the colour of their mode. */
export class Slot199RespinsAnimationComponent extends kit.MultiEngineRespinsAnimationComponent {
  private readonly colours = inject(Slot199Config).reSpinModeColorIconsReplaceMapping;
  private readonly frameGlowEffect = inject(kit.FrameGlowEffect);

  override async preProcessAsync(token: CancellationToken) {
    this.switchColour(this.colours.get(this.currentResponse.reSpinModeId));
    await super.preProcessAsync(token);
  }

  protected override async startRespinsAsync(token: CancellationToken) {
    await this.runActionAsync(this.frameGlowEffect.getEffectAction(), token);
    await super.startRespinsAsync(token);
  }

  private switchColour(colour: number | undefined) {
    const { reelEngines, multiGameConfigs } = this.machineEnvironment;
    for (const [index, { iconEnumerator }] of reelEngines.entries()) {
      if (colour === undefined || !(iconEnumerator instanceof Slot199IconEnumerator)) continue;
      iconEnumerator.setSwitchIconsParams(colour);
      iconEnumerator.setSpinedReels(kit.toRows(multiGameConfigs[index]!.regularSpinConfig.spinedReels));
    }
  }
}

export class Slot199RandomWinSoundComponent extends kit.RandomWinSoundComponent {
  private readonly reSpinsActivityEngineDetector = inject(kit.ReSpinsActivityEngineDetector);

  override canRun(response: kit.SpinResponse, previous?: kit.SpinResponse) {
    return (
      !this.reSpinsActivityEngineDetector.isActive(response.viewReels, response, previous) &&
      super.canRun(response, previous)
    );
  }
}

export class Slot199MarketControl extends ui(kit.MarketControl, slot199MarketScene) {}
export class Slot199MarketProcessor extends kit.MarketProcessor {
  constructor() {
    super(Slot199MarketControl);
  }
}

/** The server says what the gems buy. */
export class Slot199MarketRequestDataProviderComponent extends kit.MarketRequestDataProviderComponent {
  override isEnoughGemsToBuyCard() {
    return true;
  }
}

/** Counts the gems for the market. */
export class Slot199GemsComponent extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  private readonly market = inject(kit.MarketRequestDataProviderComponent);
  private readonly nodes = kit.slotNodes(slot199Scene);

  override initialize() {
    this.market.dropsChanged.add(this.showGems, this);
    this.showGems();
  }

  async run() {
    this.showGems();
    if (this.currentResponse.viewReels.flat().includes(slot199Gem)) this.nodes.gems_card.postStateMachineEvent('added');
  }

  private showGems() {
    this.nodes.gems_txt.text = String(kit.dropsIn(this.currentResponse)[0]);
  }
}
