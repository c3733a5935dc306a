import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { SECOND } from '#core/dates';
import { Random } from '#core/Random';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { delay } from '#core/tasks/tasks';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { Animator } from '#engine/scene/actions/Animator';
import { formatComposite } from '#engine/text/numericPattern';
import { flyBetweenAsync } from '../../common/barGames/board/flyBetween';
import { MazeDoorState } from '../MazeApi';
import { mazeDoors, mazeRoomScene, mazeUpgradedPrizeParticles, roomNames } from './MazeRoom.scene';

const { Closed, Empty, Coins, Reward, Multiplier, NextRoom } = MazeDoorState;

export class MazeRoomSceneUiControl extends ui(PopupV3Layout, mazeRoomScene, {
  roomClicked: 'roomBtn',
  extraKeysClicked: 'extraKeysBtn',
  infoClicked: 'infoBtn',
  closeClicked: 'closeBtn',
}) {
  private readonly bar = this.nodes.progressBar.numeric;
  private readonly animator = this.owns(new Animator(this.framePulse));
  private readonly patterns = {
    keys: this.nodes.keysText.text,
    room: this.nodes.roomText.text,
    goal: this.nodes.goalText.text,
  };

  override initializeComponents() {
    this.nodes.tooltipCloseBtn.clicked.add(this.statesTooltipSoldOut_HideTooltip, this);
  }

  setKeys(amount: number) {
    this.nodes.keysText.text = formatComposite(this.patterns.keys, amount);
  }

  setRoom(roomNumber: number, roomsCount: number) {
    this.nodes.roomText.text = formatComposite(this.patterns.room, roomNumber, roomsCount);
  }

  setGoal(roomNumber: number) {
    this.nodes.goalText.text = formatComposite(this.patterns.goal, roomNumber);
  }

  /** Each room has another look than the one before. */
  setLook(roomNumber: number) {
    this.nodes.walls.postStateMachineEvent(roomNames[(roomNumber - 1) % roomNames.length]!);
  }

  /** The way on was found: a star flies from its door to the progress. */
  async flyToProgressAsync(door: AbstractNode, token: CancellationToken) {
    const { star, progressBar } = this.nodes;
    this.star_Fly();
    const flight = { from: door, to: progressBar, duration: SECOND / 2, height: 30 };
    await flyBetweenAsync(this.animator, star, flight, token);
    this.star_Hide();
  }

  /** The bar grows with a glow; it falls at once. */
  async updateProgressAsync(target: number, token: CancellationToken, duration = SECOND) {
    const { bar } = this;
    if (target <= bar.value) {
      bar.value = target;
      return;
    }
    this.progressStates_Glow();
    const show = (value: number) => (bar.value = value);
    await this.animator.interpolateAsync(duration, bar.value, target, show, MathHelper.linearInterpolation, token);
  }
}

const rewardStates = {
  [Closed]: 'Nothing',
  [Empty]: 'Nothing',
  [Coins]: 'SmallReward',
  [Reward]: 'UnifiedReward',
  [Multiplier]: 'MultiplierReward',
  [NextRoom]: 'BigReward',
} as const;

export class MazeDoorUiControl extends ui(LayoutElementUiControl, mazeDoors[0]!) {
  readonly clicked = new Signal<[door: MazeDoorUiControl]>();
  position = 0;
  state = Closed;
  needShowAtmosphereAnimation = true;
  private readonly random = new Random();

  /** Only a closed door answers a press. */
  setState(state: MazeDoorState) {
    const { clicked } = this.nodes.doorBtn;
    clicked.remove(this.tellOfPress, this);
    this.state = state;
    if (state === Closed) {
      this.doorStates_Closed();
      clicked.add(this.tellOfPress, this);
      return;
    }
    this.nodes.rewards.postStateMachineEvent(rewardStates[state]);
    this.doorStates_Open();
  }

  async openAsync(state: MazeDoorState, token: CancellationToken) {
    this.setState(state);
    await this.doorStates_Open_Async(token);
  }

  /** The door glints at times while the player looks at it. */
  async atmosphereAnimation(token: CancellationToken) {
    while (this.needShowAtmosphereAnimation) {
      await delay(this.random.nextInRange(2, 6) * SECOND, token);
      if (this.needShowAtmosphereAnimation && this.state === Closed) {
        await this.doorsAtmosphereAnimation_Show_Async(token);
      }
    }
  }

  protected override onDisposing() {
    this.needShowAtmosphereAnimation = false;
    this.clicked.clear();
  }

  private tellOfPress() {
    this.clicked.emit(this);
  }
}
class SecondLookDoorUiControl extends MazeDoorUiControl {
  static override readonly scenes = [mazeDoors[1]!];
}
class ThirdLookDoorUiControl extends MazeDoorUiControl {
  static override readonly scenes = [mazeDoors[2]!];
}
/** The rooms take turns with these. */
export const doorControls = [MazeDoorUiControl, SecondLookDoorUiControl, ThirdLookDoorUiControl];

export class MazeUpgradedPrizeParticlesUiControl extends ui(LayoutElementUiControl, mazeUpgradedPrizeParticles) {
  readonly sparklesUpgradedPrizeDestination = this.nodes.particlesHolderEnd;
}
