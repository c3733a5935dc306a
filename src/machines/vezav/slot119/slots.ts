import { inject } from '#core/di/inject';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { RandomUtils } from '#engine/RandomUtils';
import * as kit from '../../kit';
import { Slot119Constants } from './Slot119Constants';

const { FAKE_COIN_ICON, SLOTS, WILD_ICON, WILD_REELS } = Slot119Constants;

export class Slot119Helper {
  /** The wild reels that the further slots show. All of them show the same. */
  static getWildReelsCount(response: kit.SpinResponse | undefined) {
    if (!response?.currentFreeSpins) return 0;
    const usual = WILD_REELS.findIndex((reel) => !this.isWild(response.viewReels[reel]));
    return usual < 0 ? WILD_REELS.length : usual;
  }

  private static isWild(icons: readonly number[] | undefined) {
    return !!icons?.length && icons.every((icon) => icon === WILD_ICON);
  }
}

/** Reads how many coins the next slot still needs, and which slots are open. */
export class Slot119ProgressiveStateReader {
  readonly progressiveStateId = 0;

  getProgressiveState(response: kit.SpinResponse | undefined) {
    return kit.ProgressiveStateExtensions.find(response, this.progressiveStateId) ?? new kit.ProgressiveState();
  }

  isEndOfProgressReached(response: kit.SpinResponse | undefined) {
    return kit.ProgressiveStateExtensions.isFilled(this.getProgressiveState(response));
  }

  isProgressiveEngineActive(response: kit.SpinResponse | undefined, engineIndex: number) {
    const [zone] = response?.activeGameZones ?? [];
    return zone !== undefined && engineIndex <= zone + 1;
  }
}

/** Shows the main slot in paid spins, and those of the further slots that are open in free spins. */
export class Slot119SlotSwitcher extends kit.SlotComponentBase {
  private readonly reader = new Slot119ProgressiveStateReader();
  private readonly nodeOf = (id: string) => kit.requiredNode(this.machineEnvironment.slotScene, ControlNode, id);

  /** A full progress opens the next slot at once, though it spins for the first time in the next free spin. */
  openSlots(response: kit.SpinResponse) {
    if (!this.isFreeSpins) return [];
    const open = SLOTS.filter((slot) => slot === SLOTS[0] || this.reader.isProgressiveEngineActive(response, slot));
    const isNextOpen = this.reader.isEndOfProgressReached(response);
    return isNextOpen ? SLOTS.slice(0, open.length + 1) : open;
  }

  switchEngines(response: kit.SpinResponse) {
    const open = this.openSlots(response);
    for (const [index, engine] of this.machineEnvironment.reelEngines.entries()) {
      const isActive = index ? open.includes(index) : !this.isFreeSpins;
      if (engine.active === isActive) continue;
      engine.active = isActive;
      this.takeCoinsAway(engine);
    }
  }

  switchDarkening(response: kit.SpinResponse) {
    const open = this.openSlots(response).length;
    this.nodeOf('main_slot').postStateMachineEvent(this.isFreeSpins ? 'hide' : 'show');
    for (const [index, slot] of SLOTS.entries()) {
      const covered = index === open ? 'next' : 'locked';
      this.nodeOf(`slot_${slot}`).postStateMachineEvent(!this.isFreeSpins ? 'hide' : index < open ? 'open' : covered);
    }
  }

  /** A slot that has just opened has not spun yet. Coins on its reels would look as if they counted. */
  private takeCoinsAway(engine: kit.IReelEngine) {
    const { reelCount, lineCount } = engine.reelConfig;
    for (let reel = 0; reel < reelCount; reel++) {
      for (let line = 0; line < lineCount; line++) {
        if (engine.getStopedIconIndex(reel, line) === FAKE_COIN_ICON) {
          kit.StickyWildEntityManager.setIconId(engine, new kit.IconIndex(reel, line, RandomUtils.next(3, 10)));
        }
      }
    }
  }
}

/** Knows where the coins fly: to the next slot or, when all are open, to the panel that counts them. */
export class Slot119FlyTargetProvider extends kit.SlotComponentBase {
  private readonly reader = new Slot119ProgressiveStateReader();
  private readonly switcher = inject(Slot119SlotSwitcher);
  private targets: readonly ControlNode[] = [];
  private openCount = 0;

  constructor(private readonly passOrder: readonly number[]) {
    super();
  }

  get flyTarget() {
    return this.targets[this.openCount] ?? this.targets.at(-1)!;
  }

  collectFlyTargets() {
    const ids = [...this.passOrder.map((slot) => `slot_${slot}`), 'coin_panel'];
    this.targets = ids.map((id) => kit.requiredNode(this.machineEnvironment.slotScene, ControlNode, id));
  }

  initFreeFlyTargets(response: kit.SpinResponse) {
    this.openCount = this.switcher.openSlots(response).length;
  }

  initMoreToUnlock() {
    this.showMoreToUnlock(undefined);
  }

  updateMoreToUnlock() {
    this.showMoreToUnlock(this.currentResponse);
  }

  private showMoreToUnlock(response: kit.SpinResponse | undefined) {
    const { currentProgress, progressiveSize } = this.reader.getProgressiveState(response ?? this.currentResponse);
    const collected = response && !this.reader.isEndOfProgressReached(response) ? currentProgress : 0;
    for (const target of this.targets) {
      for (const text of target.findAllById(TextRendererNode, 'more_txt')) text.text = `${progressiveSize - collected}`;
    }
  }
}
